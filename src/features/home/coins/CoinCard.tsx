import { type ReactNode, useEffect } from 'react';
import { type SymbolRef, useTicker } from '@/data/markets';
import { type PromotedCoin, useHasOpened } from '@/data/markets/launches';
import { formatDate } from '@/lib/dates';
import { serverNowMs } from '@/net/http';
import { useText } from '@/texts';
import { lazyComponent } from '@/ui-kit/lazyComponent';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { PriceChangeText } from '@/ui-kit/PriceChange/PriceChangeText';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { Tag } from '@/ui-kit/Tag/Tag';
import {
  LazyPriceCurve,
  openChart,
  SymbolBadges,
  SymbolIcon,
  SymbolName,
  usePricePrecision,
} from '@/views/markets';
import { markFirstPriceShown, waitForFirstPrice } from '../waitForFirstPrice';

const Countdown = lazyComponent(async () => {
  await waitForFirstPrice();
  return (await import('@/ui-kit/Countdown/Countdown')).Countdown;
});

interface CoinCardProps extends SymbolRef {
  readonly coin: PromotedCoin;
}

/**
 * Shows a coin's price, or a countdown until trading opens. Switches to the price automatically.
 */
export function CoinCard({ coin, ...symbolRef }: CoinCardProps) {
  const t = useText();
  const isOpen = useHasOpened(coin);
  const label = coin.mainCoin
    ? t('home_mainstream')
    : [coin.openTime > 0 && formatDate(coin.openTime, 'MM-dd'), t('market_newCoinLaunchDate')]
        .filter(Boolean)
        .join(' ');
  return (
    <PressableSurface
      lift
      onClick={() => openChart(symbolRef)}
      className={`flex h-32 flex-col items-start rounded-2xl bg-surface p-3 text-start ${isOpen ? 'w-38.5' : 'w-48.5'}`}
    >
      <span className="flex w-full min-w-0 items-center gap-2">
        <SymbolIcon {...symbolRef} size={20} />
        <SymbolName {...symbolRef} className="text-14" />
        <SymbolBadges {...symbolRef} hidesNewBadge />
      </span>
      {isOpen ? (
        <LivePrice {...symbolRef}>{label}</LivePrice>
      ) : (
        <>
          <span className="mt-2">
            <Tag tone="accent">{label}</Tag>
          </span>
          <Countdown until={coin.openTime} now={serverNowMs} boxed="small" className="mt-auto" />
        </>
      )}
    </PressableSurface>
  );
}

interface LivePriceProps extends SymbolRef {
  readonly children: ReactNode;
}

function LivePrice({ market, symbol, children }: LivePriceProps) {
  const price = useTicker(market, symbol, (ticker) => ticker?.close);
  const change = useTicker(market, symbol, (ticker) => ticker?.rose);
  const hasPrice = price !== undefined;
  useEffect(() => {
    if (hasPrice) markFirstPriceShown();
  }, [hasPrice]);
  return (
    <>
      <ShrinkText className="mt-1.5 font-semibold text-20">
        <PriceText price={price} decimals={usePricePrecision(market, symbol)} />
      </ShrinkText>
      <span className="mt-0.5 text-11 text-tertiary">{children}</span>
      <span className="mt-auto flex h-6.5 w-full items-center justify-between gap-1">
        <PriceChangeText rate={change} className="font-semibold text-12" />
        {change !== undefined && <LazyPriceCurve market={market} symbol={symbol} width={58} />}
      </span>
    </>
  );
}
