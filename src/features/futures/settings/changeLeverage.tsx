import type { Contract, FuturesUserConfig } from '@/data/futures/account';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { LeverageSheet } from './LeverageSheet';

/** Leverage of both sides of a contract. Open positions follow. */
export const changeLeverage = (contract: Contract, config: FuturesUserConfig) =>
  openSheet<void>({
    title: l10nTranslate('trade_adjustLeverage'),
    content: (close) => (
      <LeverageSheet contract={contract} config={config} onDone={() => close(undefined)} />
    ),
  });
