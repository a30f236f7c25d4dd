import type { Contract, FuturesPosition } from '@/data/futures/account';
import { useFullTicker } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { contractFigures } from '../labels/contractFigures';
import { PositionTitleRow } from '../labels/PositionTitleRow';
import { MarkPrice } from '../positions/LiveFigures';
import { liquidationPriceOf } from '../positions/liquidationPriceOf';

interface PositionHeadProps {
  readonly position: FuturesPosition;
  readonly contract: Contract;
}

/** Which position a sheet is about, and the prices that count for it. */
export function PositionHead({ position, contract }: PositionHeadProps) {
  const t = useText();
  const { symbol } = position;
  const { price, liquidation } = contractFigures(contract);
  const lastPrice = useFullTicker('future', symbol, (ticker) => ticker?.close);
  return (
    <div className="space-y-3">
      <PositionTitleRow
        symbol={symbol}
        buys={position.orderSide === 'BUY'}
        marginMode={position.positionType}
        splitMode={position.mergeSplitMode}
        leverage={position.leverageLevel}
      />
      <FigureGrid
        columns={4}
        figures={[
          { label: t('trade_avgOpenPrice'), value: price(tryParseDecimal(position.openAvgPrice)) },
          { label: t('trade_latestPrice'), value: price(tryParseDecimal(lastPrice)) },
          { label: t('trade_markPrice'), value: <MarkPrice position={position} /> },
          { label: t('trade_liqPrice'), value: liquidation(liquidationPriceOf(position), t) },
        ]}
      />
    </div>
  );
}
