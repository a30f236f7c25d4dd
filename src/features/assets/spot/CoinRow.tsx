/*
 * Turns one spot balance into a `HoldingRow` that opens the coin's page when tapped. Amount, value
 * and cost are formatted separately and then masked, so the units and labels around the cost stay
 * readable.
 */
import type { CoinBalance } from '@/data/assets/accounts';
import { useAmountMask, useDollarPair, useFiatValue } from '@/data/assets/display';
import { useCoin } from '@/data/markets';
import { formatAmountWithScale, formatDecimal } from '@/lib/numbers';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { HoldingRow } from '../account/HoldingRow';

/** Row for one coin of the spot account: amount, value and average cost. */
export function CoinRow({ coin }: { readonly coin: CoinBalance }) {
  const t = useText();
  const maskAmount = useAmountMask();
  // Supplies the number of decimals for the balance, which is 4 if the coin is unknown.
  const info = useCoin(coin.coinName);
  const worth = useFiatValue(coin.usdtValuatin, 'USDT', 2);
  const pair = useDollarPair(coin.coinName);
  // An unknown cost is null and displayed as "--". A cost of zero is still formatted as a number.
  // Without a dollar pair, the price gets two decimals.
  const cost =
    coin.avgCost === null ? '--' : formatAmountWithScale(coin.avgCost, pair?.pricePrecision ?? 2);
  return (
    <HoldingRow
      coin={coin.coinName}
      name={coin.showName}
      fullName={coin.fullName}
      amount={maskAmount(formatDecimal(coin.totalBalance, info?.showPrecision ?? 4))}
      worth={maskAmount(`≈ ${worth}`)}
      note={
        coin.coinName !== 'USDT' && {
          label: t('assets_spotAverageCost'),
          value: `${maskAmount(cost)} USDT`,
        }
      }
      onClick={() => push('/assetsSpotDetails', { symbol: coin.coinName })}
    />
  );
}
