import { ChartCandlestick } from 'lucide-react';
import { selectFuturesSymbol } from '@/data/futures/account';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { SymbolName } from '@/views/markets';

interface PositionSymbolHeaderProps {
  readonly symbol: string;
  /** Whether a tap on the name selects this contract for trading. */
  readonly canSelectContract?: boolean | undefined;
  readonly showsChart?: boolean;
}

/** Name of the contract of a position or order, with a button that opens its chart. */
export function PositionSymbolHeader({
  symbol,
  canSelectContract = false,
  showsChart = false,
}: PositionSymbolHeaderProps) {
  const t = useText();
  const name = <SymbolName badges market="future" symbol={symbol} className="text-14" />;
  return (
    <div className="flex min-h-6 items-center gap-2">
      {canSelectContract ? (
        <PressableSurface
          onClick={() => selectFuturesSymbol(symbol)}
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
