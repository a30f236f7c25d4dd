/*
 * Offers a menu with the latest and the mark price, and shows the current choice on its button. It
 * takes no props and holds no state: the choice is read from `priceKind` and written back there,
 * so it isn't tied to one symbol.
 */
import { ChevronDown } from 'lucide-react';
import { useChoice } from '@/platform/storage';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PopupMenu } from '@/ui-kit/PopupMenu/PopupMenu';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { type PriceKind, priceKind } from '../settings/priceKind';

const KINDS: readonly PriceKind[] = ['latest', 'mark'];

/** Holds for the price and the candles of every contract. */
export function PriceKindSelector() {
  const t = useText();
  const present = useChoice(priceKind);
  // Used for the button and the entries alike, so that both show the same wording.
  const name = (kind: PriceKind) =>
    t(kind === 'mark' ? 'market_klineMarkPrice' : 'market_klineLatestPrice');
  return (
    <PopupMenu
      align="start"
      trigger={
        <PressableSurface className="touch-target flex items-center gap-0.5 rounded text-12 text-secondary">
          {name(present)}
          <Icon icon={ChevronDown} size={14} />
        </PressableSurface>
      }
      entries={KINDS.map((kind) => ({
        label: name(kind),
        selected: kind === present,
        onSelect: () => priceKind.set(kind),
      }))}
    />
  );
}
