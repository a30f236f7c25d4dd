import type { CoinHoldings } from '@/data/assets/accounts';
import {
  formatBalance,
  useAmountMask,
  useAmountsHidden,
  useFiatValue,
} from '@/data/assets/display';
import { useCoin } from '@/data/markets';
import { Decimal, divideDecimals, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { partColour } from '../profit/partColour';
import './coinCards.css';
import { type OverviewCoin, overviewCoins } from './overviewCoins';

/** Main coins of the spot account. Coins that are worth more have larger cards. */
export function CoinCards({ account }: { readonly account: CoinHoldings }) {
  const t = useText();
  const total = tryParseDecimal(account.totalBalanceUsdt);
  return (
    <section className="@container space-y-3 px-4 pt-6">
      <h2 className="font-bold text-16">{t('assets_spotAccount')}</h2>
      <div className="coin-cards">
        {overviewCoins(account).map((coin, index) => (
          <CoinCard
            key={coin.coinName}
            coin={coin}
            colour={partColour(index)}
            percent={
              total && divideDecimals(toDecimalOrZero(coin.allUsdtValuatin).times(100), total)
            }
          />
        ))}
      </div>
    </section>
  );
}

interface CoinCardProps {
  readonly coin: OverviewCoin;
  readonly colour: string;
  /** Share of the whole account. Null while the account's value is unknown. */
  readonly percent: Decimal | null;
}

function CoinCard({ coin, colour, percent }: CoinCardProps) {
  const info = useCoin(coin.coinName);
  const maskAmount = useAmountMask();
  const displayedPercent = useAmountsHidden() ? new Decimal(0) : percent;
  const worth = useFiatValue(coin.allUsdtValuatin, 'USDT', 2);
  return (
    <article className="coin-card tabular-nums">
      <div>
        <span className="flex min-w-0 items-center gap-1.5">
          <CoinIcon coin={coin.coinName} source={info?.icon} size={22} />
          <ShrinkText className="font-bold text-14">{coin.showName}</ShrinkText>
        </span>
        <ShrinkText className="font-bold text-14">
          {maskAmount(formatBalance(coin.allBalance, info?.showPrecision ?? 2))}
        </ShrinkText>
      </div>
      <div className="text-12 text-secondary">
        <ShrinkText>{maskAmount(worth)}</ShrinkText>
        <span className="flex items-center justify-between gap-1.5">
          <bdi>{displayedPercent ? `${formatDecimal(displayedPercent, 2)}%` : '--'}</bdi>
          <ShareRing share={toDecimalOrZero(displayedPercent).toNumber() / 100} colour={colour} />
        </span>
      </div>
    </article>
  );
}

const RADIUS = 7;
const CIRCUMFERENCE = 2 * Math.PI * RADIUS;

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
        strokeDasharray={`${Math.min(share, 1) * CIRCUMFERENCE} ${CIRCUMFERENCE}`}
      />
    )}
  </svg>
);
