import { ChartCandlestick } from 'lucide-react';
import { chooseFuturesSymbol } from '@/data/futures/account';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { SymbolName } from '@/views/markets';

interface PositionSymbolHeaderProps {
  readonly symbol: string;
  /** A tap on the name makes it the contract that is traded. */
  readonly choosable?: boolean | undefined;
  readonly showsChart?: boolean;
}

/** The contract of a position or an order, and the way to its chart. */
export function PositionSymbolHeader({
  symbol,
  choosable = false,
  showsChart = false,
}: PositionSymbolHeaderProps) {
  const t = useText();
  const name = <SymbolName badges market="future" symbol={symbol} className="text-14" />;
  return (
    <div className="flex min-h-6 items-center gap-2">
      {choosable ? (
        <PressableSurface
          onClick={() => chooseFuturesSymbol(symbol)}
          className="touch-target min-w-0 rounded"
        >
          {name}
        </PressableSurface>
      ) : (
        name
      )}
      {showsChart && (
        <IconButton
          icon={ChartCandlestick}
          size="small"
          label={t('trade_chart')}
          onClick={() => push('/coinKline/future', { symbol })}
          className="ms-auto text-tertiary"
        />
      )}
    </div>
  );
}
