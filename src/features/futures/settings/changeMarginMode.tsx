import type { Contract, FuturesUserConfig } from '@/data/futures/account';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { MarginModeSheet } from './MarginModeSheet';

/**
 * Lets the user choose between cross and isolated margin, and between merged and separate
 * positions.
 */
export const changeMarginMode = (contract: Contract, config: FuturesUserConfig) =>
  openSheet<void>({
    title: l10nTranslate('trade_tradeMode'),
    content: (close) => (
      <MarginModeSheet contract={contract} config={config} onDone={() => close(undefined)} />
    ),
  });
