import { type Listed, useSymbolName } from '@/data/markets';
import { SymbolBadges } from './SymbolBadges';

interface SymbolNameProps extends Listed {
  /** Behind the name: "perpetual", "new". */
  readonly badges?: boolean;
  /** For the size of the text. */
  readonly className?: string;
}

/** BTC/USDT for a pair, BTCUSDT for a contract: the coin that is traded stands out. */
export function SymbolName({ market, symbol, badges = false, className = '' }: SymbolNameProps) {
  const { base, quote } = useSymbolName(market, symbol);
  return (
    <span className={`flex min-w-0 items-center gap-1 ${className}`}>
      {/* Where room is short the second coin gives way: the first one tells rows apart. */}
      <span dir="ltr" className="flex min-w-0 items-baseline font-semibold">
        <span className="max-w-full shrink-0 truncate">{base}</span>
        {quote && (
          <span className="truncate font-medium text-[0.86em] text-tertiary">
            {market === 'spot' && '/'}
            {quote}
          </span>
        )}
      </span>
      {badges && <SymbolBadges market={market} symbol={symbol} />}
    </span>
  );
}
