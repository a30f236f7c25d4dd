import type { CoinBalance } from '@/data/assets/accounts';
import { useDollarPair, useFiatValue } from '@/data/assets/display';
import { useCoin } from '@/data/markets';
import { formatAmountWithScale, formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { SpotCoinIcon } from '../SpotCoinIcon';

const DEFAULT_DECIMALS = 6;
const FIAT_DECIMALS = 2;
const STABLECOINS = ['USDT', 'USDC'];

export function AssetCard({ balance }: { readonly balance: CoinBalance }) {
  const t = useText();
  const { coinName, showName, allBalance, usdtValuatin, lockBalance, normalBalance, avgCost } =
    balance;
  const decimals = useCoin(coinName)?.showPrecision ?? DEFAULT_DECIMALS;
  const dollarDecimals = useCoin('USDT')?.showPrecision ?? 2;
  const priceDecimals = useDollarPair(coinName)?.pricePrecision ?? 2;
  const fiatValue = useFiatValue(usdtValuatin, 'USDT', FIAT_DECIMALS);
  const amount = (value: string) => formatDecimal(value, decimals);
  const isStable = STABLECOINS.includes(coinName);
  return (
    <Card className="space-y-3 p-4">
      <h3 className="flex items-center gap-1.5 font-medium text-14">
        <SpotCoinIcon coin={coinName} />
        {showName}
      </h3>
      <LabelledValueGrid
        columns={2}
        figures={[
          { label: t('trade_totalAmount'), value: amount(allBalance), note: `≈ ${fiatValue}` },
          {
            label: `${t('trade_assetValue')} (USDT)`,
            value: usdtValuatin && formatDecimal(usdtValuatin, dollarDecimals),
          },
        ]}
      />
      <LabelledValueGrid
        columns={isStable ? 2 : 3}
        figures={[
          { label: t('trade_freeze'), value: amount(lockBalance) },
          { label: t('trade_available'), value: amount(normalBalance) },
          !isStable && {
            label: `${t('trade_assetSpotAverageCost')} (USDT)`,
            value: avgCost && formatAmountWithScale(avgCost, priceDecimals),
          },
        ]}
      />
    </Card>
  );
}
