import { type Listed, recordBrowse } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { OffersTrading } from './OffersTrading';
import type { SymbolPick } from './SymbolPick';

interface SymbolRequest extends Listed {
  /** The coin whose prices are listed first; that of the present symbol unless given. */
  readonly quote?: string;
  /** For what concerns one market alone, such as its orders. */
  readonly onlyThisMarket?: boolean;
  /** The menu of a row leads to the trade page of its symbol. */
  readonly offersTrading?: boolean;
}

/** Lets the user go to another symbol of either market. Undefined when they stay with the present one. */
export async function chooseSymbol({
  offersTrading = false,
  ...present
}: SymbolRequest): Promise<SymbolPick | undefined> {
  const parts = await loadOverlay(() => import('./SymbolPicker'));
  if (!parts) return undefined;
  const pick = await openSheet<SymbolPick>({
    title: l10nTranslate('trade_selectCurrency'),
    height: 'full',
    padding: 'none',
    scroll: false,
    content: (close) => (
      <OffersTrading value={offersTrading}>
        <parts.SymbolPicker {...present} onChoose={close} />
      </OffersTrading>
    ),
  });
  if (pick) recordBrowse({ ...pick, symbolType: pick.market });
  return pick;
}
