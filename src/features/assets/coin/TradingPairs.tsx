import { type MarketType, type SymbolRef, useMarketList, useTicker } from '@/data/markets';
import { dispatchDeepLink } from '@/navigation';
import { useText } from '@/texts';
import { EndArrow } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { PriceChangeText } from '@/ui-kit/PriceChange/PriceChangeText';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { SymbolName, usePricePrecision } from '@/views/markets';

interface TradingPairsProps {
  readonly market: MarketType;
  readonly coin: string;
}

const MAX_PAIRS = 3;
const QUOTES = ['USDT', 'USDC'];
const PAGES = { spot: 'main/spot', future: 'main/futures' };

/** Pairs or contracts in which the coin can be traded. */
export function TradingPairs({ market, coin }: TradingPairsProps) {
  const t = useText();
  const coinFilter = QUOTES.includes(coin) ? { quote: coin } : { base: coin };
  const { symbols } = useMarketList({ market, limit: MAX_PAIRS, ...coinFilter });
  return (
    <section className="space-y-2 px-4 py-4">
      <PressableSurface
        onClick={() => dispatchDeepLink(`${PAGES[market]}?side=BUY`)}
        className="flex min-h-8 w-full items-center justify-between rounded-lg"
      >
        <h2 className="font-bold text-16">
          {t(market === 'spot' ? 'assets_spot' : 'assets_futures')}
        </h2>
        <EndArrow size={18} className="text-tertiary" />
      </PressableSurface>
      <div className="grid grid-cols-3 gap-2">
        {symbols.map((symbol) => (
          <PairTile key={symbol} market={market} symbol={symbol} />
        ))}
      </div>
    </section>
  );
}

function PairTile({ market, symbol }: SymbolRef) {
  const price = useTicker(market, symbol, (ticker) => ticker?.close);
  const rate = useTicker(market, symbol, (ticker) => ticker?.rose);
  const decimals = usePricePrecision(market, symbol);
  return (
    <PressableSurface
      onClick={() => dispatchDeepLink(`${PAGES[market]}?symbol=${symbol}&side=BUY`)}
      className="flex min-w-0 flex-col gap-1.5 rounded-xl bg-surface p-3 text-start"
    >
      <SymbolName market={market} symbol={symbol} className="text-12" />
      <ShrinkText className="font-bold text-14">
        <PriceText price={price} decimals={decimals} />
      </ShrinkText>
      <span className="font-medium text-12">
        <PriceChangeText rate={rate} />
      </span>
    </PressableSurface>
  );
}
