import { useCoin } from '@/data/markets';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';

export const SpotCoinIcon = ({
  coin,
  size = 20,
}: {
  readonly coin: string;
  readonly size?: number;
}) => <CoinIcon coin={coin} source={useCoin(coin)?.icon} size={size} />;
