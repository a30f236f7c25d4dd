import { ChartCandlestick, ChevronDown, Ellipsis } from 'lucide-react';
import {
  type Contract,
  chooseFuturesQuote,
  chooseFuturesSymbol,
  FUTURES_QUOTES,
} from '@/data/futuresAccount';
import { useFullTicker, useQuoteCoins } from '@/data/markets';
import { go, mainLocation, push } from '@/navigation';
import { useText } from '@/texts';
import { ChangeText } from '@/ui-kit/Change/ChangeText';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { chooseSymbol, FavouriteStar, SymbolBadges, SymbolIcon } from '@/views/market';
import { openMore } from './openMore';

const QUOTE_WORDS = { USDT: 'trade_usdtFutures', USDC: 'trade_usdcFutures' } as const;

async function changeContract(symbol: string) {
  const pick = await chooseSymbol({ market: 'future', symbol });
  if (pick?.market === 'future') chooseFuturesSymbol(pick.symbol);
  else if (pick) go(mainLocation('spot'), { symbol: pick.symbol });
}

/** Contracts by the coin they are settled in, the one that is traded, and the ways on from it. */
export function FuturesHeader({ contract }: { readonly contract: Contract }) {
  const t = useText();
  const { symbol, base, quote } = contract;
  const coins = useQuoteCoins('future');
  const rose = useFullTicker('future', symbol, (ticker) => ticker?.rose);
  return (
    <header className="pt-1 pb-1">
      <TabRow
        kind="text"
        tabs={FUTURES_QUOTES.filter((coin) => coins.includes(coin)).map((coin) => ({
          value: coin,
          label: t(QUOTE_WORDS[coin]),
        }))}
        value={quote === 'USDC' ? 'USDC' : 'USDT'}
        onChange={chooseFuturesQuote}
      />
      <div className="flex h-11 items-center gap-3 px-4">
        <PressableSurface
          aria-haspopup="dialog"
          onClick={() => changeContract(symbol)}
          className="flex h-full min-w-0 items-center gap-2 rounded-lg"
        >
          <SymbolIcon market="future" symbol={symbol} size={24} />
          <ShrinkText min={12} className="font-semibold text-18">
            <bdi dir="ltr">
              {base}
              <span className="font-medium text-[0.86em] text-tertiary">{quote}</span>
            </bdi>
          </ShrinkText>
          <span className="max-[359px]:hidden">
            <SymbolBadges market="future" symbol={symbol} />
          </span>
          <Icon icon={ChevronDown} size={16} className="shrink-0 text-tertiary" />
          <ChangeText rate={rose} className="font-medium text-12" />
        </PressableSurface>
        <div className="ms-auto flex shrink-0 items-center gap-1">
          <IconButton
            icon={ChartCandlestick}
            label={t('trade_chart')}
            onClick={() => push('/coinKline/future', { symbol })}
          />
          <FavouriteStar market="future" symbol={symbol} />
          <IconButton
            icon={Ellipsis}
            label={t('trade_moreQuickAccess')}
            onClick={() => openMore(contract)}
            className="-me-1.5"
          />
        </div>
      </div>
    </header>
  );
}
