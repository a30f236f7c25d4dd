import { ChartCandlestick, ChevronDown, Ellipsis } from 'lucide-react';
import { useFullTicker, useIsOpenForTrading, useSymbolName } from '@/data/markets';
import { chooseSpotSymbol, useSpotSymbol } from '@/data/spotOrders';
import { go, mainLocation, push } from '@/navigation';
import { useText } from '@/texts';
import { ChangeText } from '@/ui-kit/Change/ChangeText';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { chooseSymbol, FavouriteStar, SymbolIcon } from '@/views/market';
import { openShortcuts } from './openShortcuts';

async function changePair(symbol: string) {
  const pick = await chooseSymbol({ market: 'spot', symbol });
  if (pick?.market === 'spot') chooseSpotSymbol(pick.symbol);
  else if (pick) go(mainLocation('futures'), { symbol: pick.symbol });
}

/** The pair that is traded, and the ways to others, to its chart and to the page's shortcuts. */
export function SpotHeader() {
  const t = useText();
  const symbol = useSpotSymbol();
  const { base, quote } = useSymbolName('spot', symbol);
  const isOpen = useIsOpenForTrading('spot', symbol);
  return (
    <header className="px-4 pt-2 pb-1">
      <h1 className="font-bold text-18">{t('market_spot')}</h1>
      <div className="flex h-11 items-center gap-3">
        <PressableSurface
          aria-haspopup="dialog"
          onClick={() => changePair(symbol)}
          className="flex h-full min-w-0 items-center gap-2 rounded-lg"
        >
          <SymbolIcon market="spot" symbol={symbol} size={24} />
          <ShrinkText min={12} className="font-semibold text-18">
            <bdi dir="ltr">
              {base}
              <span className="font-medium text-[0.86em] text-tertiary">/{quote}</span>
            </bdi>
          </ShrinkText>
          <Icon icon={ChevronDown} size={16} className="shrink-0 text-tertiary" />
          {isOpen && <Change symbol={symbol} />}
        </PressableSurface>
        <div className="ms-auto flex shrink-0 items-center gap-1">
          <IconButton
            icon={ChartCandlestick}
            label={t('trade_chart')}
            onClick={() => push('/coinKline/spot', { symbol })}
          />
          {isOpen && <FavouriteStar market="spot" symbol={symbol} />}
          <IconButton
            icon={Ellipsis}
            label={t('trade_featuredFunctions')}
            onClick={() => openShortcuts(symbol)}
            className="-me-1.5"
          />
        </div>
      </div>
    </header>
  );
}

const Change = ({ symbol }: { readonly symbol: string }) => (
  <ChangeText
    rate={useFullTicker('spot', symbol, (ticker) => ticker?.rose)}
    className="font-medium text-12"
  />
);
