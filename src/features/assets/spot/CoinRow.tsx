import type { CoinBalance } from '@/data/assets/accounts';
import { useAmountText, useDollarPair, useWorth } from '@/data/assets/display';
import { useCoin } from '@/data/markets';
import { formatAmountWithScale, formatDecimal } from '@/lib/numbers';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { HoldingRow } from '../account/HoldingRow';

/** A coin of the spot account: how much, what it is worth, and what it has cost. */
export function CoinRow({ coin }: { readonly coin: CoinBalance }) {
  const t = useText();
  const hide = useAmountText();
  const info = useCoin(coin.coinName);
  const worth = useWorth(coin.usdtValuatin, 'USDT', 2);
  const pair = useDollarPair(coin.coinName);
  const cost =
    coin.avgCost === null ? '--' : formatAmountWithScale(coin.avgCost, pair?.pricePrecision ?? 2);
  return (
    <HoldingRow
      coin={coin.coinName}
      name={coin.showName}
      fullName={coin.fullName}
      amount={hide(formatDecimal(coin.totalBalance, info?.showPrecision ?? 4))}
      worth={hide(`≈ ${worth}`)}
      note={
        coin.coinName !== 'USDT' && {
          label: t('assets_spotAverageCost'),
          value: `${hide(cost)} USDT`,
        }
      }
      onClick={() => push('/assetsSpotDetails', { symbol: coin.coinName })}
    />
  );
}
