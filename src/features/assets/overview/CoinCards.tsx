import { formatBalance, useAmountsHidden, useAmountText } from '@/data/assetDisplay';
import type { SpotAccount } from '@/data/balances';
import { useWorth } from '@/data/displayCurrency';
import { useCoin } from '@/data/markets';
import { divideDecimals, toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { partColour } from '../profit/partColour';
import { type OverviewCoin, overviewCoins } from './overviewCoins';

/** Large, in the first line; medium, two in a line; small, three. */
type CardSize = 'large' | 'medium' | 'small';

const SPANS: Readonly<Record<CardSize, string>> = {
  large: 'col-span-6',
  medium: 'col-span-3',
  small: 'col-span-2',
};

const sizeAt = (place: number): CardSize =>
  place === 0 ? 'large' : place < 5 ? 'medium' : 'small';

/** The user's main coins, the more a coin is worth the larger. */
export const CoinCards = ({ account }: { readonly account: SpotAccount }) => (
  <section className="grid grid-cols-6 gap-3 px-4 pt-6">
    {overviewCoins(account).map((coin, place) => (
      <CoinCard
        key={coin.showName}
        coin={coin}
        size={sizeAt(place)}
        colour={partColour(place)}
        share={divideDecimals(
          toDecimalOrZero(coin.usdtValuatin),
          toDecimalOrZero(account.totalBalanceUsdt),
        ).toNumber()}
      />
    ))}
  </section>
);

interface CoinCardProps {
  readonly coin: OverviewCoin;
  readonly size: CardSize;
  readonly colour: string;
  /** Of the whole account, from 0 to 1. */
  readonly share: number;
}

function CoinCard({ coin, size, colour, share }: CoinCardProps) {
  const info = useCoin(coin.coinName);
  const hide = useAmountText();
  const shown = useAmountsHidden() ? 0 : share;
  const worth = useWorth(coin.usdtValuatin, 'USDT', 2);
  const name = (
    <span className="flex min-w-0 items-center gap-1.5">
      <CoinIcon coin={coin.coinName} source={info?.icon} />
      <span className="truncate font-bold text-14">{coin.showName}</span>
    </span>
  );
  const amount = (
    <ShrinkText min={9} className="font-bold text-14 tabular-nums">
      {hide(formatBalance(coin.allBalance, info?.showPrecision ?? 2))}
    </ShrinkText>
  );
  const value = (
    <ShrinkText min={9} className="text-12 text-secondary tabular-nums">
      {hide(worth)}
    </ShrinkText>
  );
  const part = (
    <span className="flex shrink-0 items-center justify-between gap-1.5 text-12 text-secondary tabular-nums">
      {formatDecimal(shown * 100, 2)}%
      <ShareRing share={shown} colour={colour} />
    </span>
  );
  return (
    <article className={`flex min-w-0 flex-col gap-2 rounded-[14px] bg-surface p-3 ${SPANS[size]}`}>
      {size === 'large' ? (
        <span className="flex items-center justify-between gap-3">
          {name}
          {amount}
        </span>
      ) : (
        <>
          {name}
          {amount}
        </>
      )}
      {size === 'small' ? (
        <>
          {value}
          {part}
        </>
      ) : (
        <span className="flex items-center justify-between gap-2">
          {value}
          {part}
        </span>
      )}
    </article>
  );
}

const RADIUS = 7;
const AROUND = 2 * Math.PI * RADIUS;

const ShareRing = ({ share, colour }: { readonly share: number; readonly colour: string }) => (
  <svg aria-hidden="true" viewBox="0 0 16 16" fill="none" className="-rotate-90 size-4 shrink-0">
    <circle
      cx={8}
      cy={8}
      r={RADIUS}
      strokeWidth={2}
      className="stroke-(--background-color-fill-strong)"
    />
    {share > 0 && (
      <circle
        cx={8}
        cy={8}
        r={RADIUS}
        strokeWidth={2}
        stroke={colour}
        strokeDasharray={`${Math.min(share, 1) * AROUND} ${AROUND}`}
      />
    )}
  </svg>
);
