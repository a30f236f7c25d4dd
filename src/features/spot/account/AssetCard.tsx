import type { CoinBalance } from '@/data/balances';
import { useWorth } from '@/data/displayCurrency';
import { useCoin } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelValueCell } from '@/ui-kit/LabelValue/LabelValueCell';
import { CoinSign } from '../CoinSign';

const USUAL_PLACES = 6;
const STABLE = ['USDT', 'USDC'];

/** One coin of the spot account: how much there is, what it is worth, and what it has cost. */
export function AssetCard({ balance }: { readonly balance: CoinBalance }) {
  const t = useText();
  const { coinName, showName, allBalance, usdtValuatin, lockBalance, normalBalance, avgCost } =
    balance;
  const places = useCoin(coinName)?.showPrecision ?? USUAL_PLACES;
  const costPlaces = useCoin('USDT')?.showPrecision ?? 2;
  const worth = useWorth(usdtValuatin, 'USDT', 2);
  const amount = (value: string) => formatDecimal(value, places);
  const isStable = STABLE.includes(coinName);
  return (
    <Card className="space-y-3 p-4">
      <h3 className="flex items-center gap-1.5 font-medium text-14">
        <CoinSign coin={coinName} />
        {showName}
      </h3>
      <div className="grid grid-cols-2 gap-2">
        <div>
          <LabelValueCell label={t('trade_totalAmount')} value={amount(allBalance)} />
          <span dir="ltr" className="text-11 text-secondary tabular-nums">
            ≈ {worth}
          </span>
        </div>
        <LabelValueCell
          label={`${t('trade_assetValue')} (USDT)`}
          value={amount(usdtValuatin)}
          align="end"
        />
      </div>
      <div className={`grid gap-2 ${isStable ? 'grid-cols-2' : 'grid-cols-3'}`}>
        <LabelValueCell label={t('trade_freeze')} value={amount(lockBalance)} />
        <LabelValueCell
          label={t('trade_available')}
          value={amount(normalBalance)}
          align={isStable ? 'end' : 'start'}
        />
        {!isStable && (
          <LabelValueCell
            label={`${t('trade_assetSpotAverageCost')} (USDT)`}
            value={avgCost === null ? '--' : formatDecimal(avgCost, costPlaces)}
            align="end"
          />
        )}
      </div>
    </Card>
  );
}
