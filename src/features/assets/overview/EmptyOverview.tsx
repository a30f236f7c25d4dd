import { useQuery } from '@tanstack/react-query';
import type { AccountTotals } from '@/data/assets/accounts';
import { useFiatValue } from '@/data/assets/display';
import { useCoin } from '@/data/markets';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { priceChangeColour } from '@/ui-kit/theme/priceColours';
import { AccountHeader, shortGainRateText } from '@/views/assets';
import { type RecommendedCoin, recommendedCoinsQuery } from '../coin/coinQueries';
import { RecordsButton } from '../records/RecordsButton';

const NO_DETAILS = { icon: '', latestPrice: '', changeRate: null, changeRateYears: null };

/** Shown until the exchange's recommendations have loaded, or if there are none. */
const DEFAULT_COINS: readonly RecommendedCoin[] = ['USDT', 'USDC', 'BTC'].map((symbol) => ({
  ...NO_DETAILS,
  symbol,
  showChangeRate: false,
}));

/** First steps for users without any funds. */
export function EmptyOverview({ totals }: { readonly totals: AccountTotals }) {
  const t = useText();
  const { data } = useQuery(recommendedCoinsQuery);
  const coins = data?.length ? data : DEFAULT_COINS;
  return (
    <>
      <AccountHeader
        title={t('assets_totalValuation')}
        usdt={totals.totalbalanceUsdt}
        btc={totals.totalbalance}
        actions={<RecordsButton />}
      />
      <div className="px-4 pt-7">
        <Button
          label={t('assets_emptyOverviewAddFunds')}
          onClick={() => push('/assetSearch', { selectType: 'deposit' })}
        />
      </div>
      <ul className="space-y-3 px-4 pt-6">
        {coins.map((coin) => (
          <li key={coin.symbol}>
            <RecommendedRow coin={coin} />
          </li>
        ))}
      </ul>
    </>
  );
}

function RecommendedRow({ coin }: { readonly coin: RecommendedCoin }) {
  const t = useText();
  const { symbol, icon, latestPrice, showChangeRate, changeRate, changeRateYears: years } = coin;
  const info = useCoin(symbol);
  const recommendedPrice = useFiatValue(latestPrice, 'USDT');
  const livePrice = useFiatValue('1', symbol);
  const rate = showChangeRate && years !== null && years > 0 ? changeRate : null;
  return (
    <article className="flex items-center gap-3 rounded-xl bg-surface p-3">
      <CoinIcon coin={symbol} source={icon || info?.icon} size={28} />
      <div className="min-w-0 flex-1">
        <h3 className="font-bold text-14">{info?.showName || symbol}</h3>
        <p className="mt-1 text-12 text-secondary tabular-nums">
          {t('assets_emptyOverviewLatestPrice', {
            price: livePrice === '--' ? recommendedPrice : livePrice,
          })}
        </p>
      </div>
      <PressableSurface
        onClick={() => push('/buyCryptoScreen')}
        className="touch-target flex max-w-1/2 flex-col items-end gap-1 rounded text-end text-12"
      >
        {rate !== null && (
          <span className="text-11 text-secondary">
            <span className={`font-medium tabular-nums ${priceChangeColour(rate)}`}>
              {shortGainRateText(rate)}
            </span>{' '}
            {t('assets_emptyOverviewThreeYearChange', { years: String(years) })}
          </span>
        )}
        <span className="font-medium text-accent">{t('assets_emptyOverviewBuyNow')}</span>
      </PressableSurface>
    </article>
  );
}
