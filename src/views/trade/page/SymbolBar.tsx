import { ChartCandlestick, ChevronDown, Ellipsis } from 'lucide-react';
import { type SymbolRef, useFullTicker, useIsOpenForTrading } from '@/data/markets';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceChangeText } from '@/ui-kit/PriceChange/PriceChangeText';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import {
  chooseSymbol,
  FavouriteStar,
  openChart,
  SymbolBadges,
  SymbolIcon,
  SymbolText,
} from '@/views/markets';

interface SymbolBarProps extends SymbolRef {
  /** Called with the symbol that the user switches to. It can belong to the other market. */
  readonly onChoose: (pick: SymbolRef) => void;
  /** Button for the menu of the page. */
  readonly more: { readonly label: string; readonly onClick: () => void };
}

/**
 * Top bar of a trade page: the symbol, its price change, and buttons for its chart, the favourites
 * and the page's menu.
 */
export function SymbolBar({ market, symbol, onChoose, more }: SymbolBarProps) {
  const t = useText();
  // Before trading of a spot pair starts, it has no price change and can't be marked as a
  // favourite.
  const hasTradingStarted = useIsOpenForTrading(market, symbol) || market === 'future';
  const change = async () => {
    const pick = await chooseSymbol({ market, symbol });
    if (pick) onChoose(pick);
  };
  return (
    <div className="flex h-11 items-center gap-3">
      <PressableSurface
        aria-haspopup="dialog"
        onClick={change}
        className="flex h-full min-w-0 items-center gap-2 rounded-lg"
      >
        <SymbolIcon market={market} symbol={symbol} size={24} />
        <ShrinkText className="font-semibold text-18">
          <bdi dir="ltr">
            <SymbolText market={market} symbol={symbol} />
          </bdi>
        </ShrinkText>
        {market === 'future' && (
          <span className="max-[359px]:hidden">
            <SymbolBadges market={market} symbol={symbol} />
          </span>
        )}
        <Icon icon={ChevronDown} size={16} className="shrink-0 text-tertiary" />
        {hasTradingStarted && <Change market={market} symbol={symbol} />}
      </PressableSurface>
      <div className="ms-auto flex shrink-0 items-center gap-1">
        <IconButton
          icon={ChartCandlestick}
          label={t('trade_chart')}
          onClick={() => openChart({ market, symbol })}
        />
        {hasTradingStarted && <FavouriteStar market={market} symbol={symbol} />}
        <IconButton icon={Ellipsis} {...more} className="-me-1.5" />
      </div>
    </div>
  );
}

const Change = ({ market, symbol }: SymbolRef) => (
  <PriceChangeText
    rate={useFullTicker(market, symbol, (ticker) => ticker?.rose)}
    className="font-medium text-12"
  />
);
