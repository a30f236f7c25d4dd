import type { Contract, FuturesUserConfig } from '@/data/futures/account';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { LeverageSheet } from './LeverageSheet';

/**
 * Lets the user change the leverage of a contract, for both sides. It also applies to open
 * positions.
 */
export const changeLeverage = (contract: Contract, config: FuturesUserConfig) =>
  openSheet<void>({
    title: l10nTranslate('trade_adjustLeverage'),
    content: (close) => (
      <LeverageSheet contract={contract} config={config} onDone={() => close(undefined)} />
    ),
  });
