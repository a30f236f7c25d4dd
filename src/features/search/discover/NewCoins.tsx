/*
 * Lists new coins on one market, with two forms of row. The query supplies the launches, and
 * `NewCoins` derives a symbol and a row from each. The row asks `useHasOpened` which form to take:
 * an ordinary market row once the coin has opened, or a countdown to `openTime` before that. Both
 * forms call `openSymbol` when pressed.
 */
import { useQuery } from '@tanstack/react-query';
import type { MarketType, SymbolRef } from '@/data/markets';
import {
  type PromotedCoin,
  symbolRefOf,
  useAfterLaunch,
  useHasOpened,
} from '@/data/markets/launches';
import { formatDate } from '@/lib/dates';
import { serverNowMs } from '@/net/http';
import { useText } from '@/texts';
import { Countdown } from '@/ui-kit/Countdown/Countdown';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { MarketRow, SymbolIcon, SymbolName } from '@/views/markets';
import { openSymbol } from '../openSymbol';
import { newListingsQuery } from '../queries';

/**
 * One shared array, so that `useAfterLaunch` gets the same reference on each render without data.
 * A literal `[]` in the call would be a new array each time, which a comparison by identity would
 * take for a change.
 */
const NO_COINS: readonly PromotedCoin[] = [];

/** Upcoming and recent listings. */
export function NewCoins({ market }: { readonly market: MarketType }) {
  const launches = useQuery(newListingsQuery(market));
  // Called outside `LoadState` because a hook must run on every render, even while there is no
  // data yet.
  useAfterLaunch(launches.data ?? NO_COINS, launches.refetch);
  return (
    <LoadState of={launches} loading={<RowListSkeleton rows={5} />}>
      {(coins) => (
        <>
          <ColumnTitles />
          {coins.map((launch) => {
            // Only the symbol is taken from the launch; the market is the one the list was
            // requested for. The symbol doubles as the key of the row, so it has to be unique
            // within the list.
            const { symbol } = symbolRefOf(launch);
            return <NewCoinRow key={symbol} launch={launch} market={market} symbol={symbol} />;
          })}
        </>
      )}
    </LoadState>
  );
}

function ColumnTitles() {
  const t = useText();
  return (
    <div className="flex h-8 items-center gap-3 px-4 text-11 text-tertiary">
      <span className="min-w-0 flex-1 truncate">
        {t('home_coinType')} | {t('home_newCoinLaunchTime')}
      </span>
      <span>{t('market_lastPrice')}</span>
      <span className="w-16 truncate text-end min-[360px]:w-20">{t('market_changePrice')}</span>
    </div>
  );
}

interface NewCoinRowProps extends SymbolRef {
  readonly launch: PromotedCoin;
}

/**
 * The remaining props, `market` and `symbol`, form the `SymbolRef` that is passed on whole to
 * `openSymbol`, the icon and the name.
 */
function NewCoinRow({ launch, ...symbolRef }: NewCoinRowProps) {
  const t = useText();
  const open = () => openSymbol(symbolRef);
  // This hook runs on every render because no return comes before it. Keep it above any early
  // return.
  if (useHasOpened(launch)) {
    const note = formatDate(launch.openTime, 'yyyy-MM-dd');
    return <MarketRow showsCurve hidesNewBadge {...symbolRef} note={note} onClick={open} />;
  }
  return (
    <PressableSurface
      onClick={open}
      className="-outline-offset-2 flex min-h-15 w-full items-center gap-2 px-4 py-2 text-start min-[360px]:gap-3"
    >
      <SymbolIcon {...symbolRef} size={32} />
      <span className="min-w-0 flex-1">
        <SymbolName {...symbolRef} className="text-14" />
        <span className="mt-0.5 block truncate text-11 text-tertiary">
          {t('home_newCoinComingSoon')}
        </span>
      </span>
      <span className="flex shrink-0 flex-col items-end gap-1">
        <Countdown
          until={launch.openTime}
          now={serverNowMs}
          boxed="small"
          dayUnit={t('assets_unitDay')}
        />
        <span className="text-11 text-tertiary tabular-nums">
          <bdi dir="ltr">{formatDate(launch.openTime, 'MM-dd HH:mm:ss')}</bdi>{' '}
          {t('home_newCoinLaunched')}
        </span>
      </span>
    </PressableSurface>
  );
}
