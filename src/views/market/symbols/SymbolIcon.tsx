import { type Listed, useSymbolIcon, useSymbolName } from '@/data/markets';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';

/** The sign of the coin that is traded. */
export const SymbolIcon = ({ market, symbol, size }: Listed & { readonly size?: number }) => (
  <CoinIcon
    coin={useSymbolName(market, symbol).base}
    source={useSymbolIcon(market, symbol)}
    {...(size && { size })}
  />
);
