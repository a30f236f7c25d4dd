import { recordBrowse, type SymbolRef } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { OffersTradingContext } from './OffersTradingContext';
import type { SymbolPick } from './SymbolPick';

interface ChooseSymbolOptions extends SymbolRef {
  /** Quote coin whose list is shown first. Default: that of the current symbol. */
  readonly quote?: string;
  /** Offers only symbols of this market, for example to filter its orders. */
  readonly onlyThisMarket?: boolean;
  /** Whether the long-press menu of a row offers to open the symbol's trade page. */
  readonly offersTrading?: boolean;
}

/** Lets the user switch to another symbol. Resolves to undefined if they keep the current one. */
export async function chooseSymbol({
  offersTrading = false,
  ...pickerProps
}: ChooseSymbolOptions): Promise<SymbolPick | undefined> {
  const module = await loadOverlay(() => import('./SymbolPicker'));
  if (!module) return undefined;
  const pick = await openSheet<SymbolPick>({
    title: l10nTranslate('trade_selectCurrency'),
    height: 'full',
    padding: 'none',
    scroll: false,
    content: (close) => (
      <OffersTradingContext value={offersTrading}>
        <module.SymbolPicker {...pickerProps} onChoose={close} />
      </OffersTradingContext>
    ),
  });
  if (pick) recordBrowse({ ...pick, symbolType: pick.market });
  return pick;
}
