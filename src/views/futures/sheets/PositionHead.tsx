import type { Contract, FuturesPosition } from '@/data/futures/account';
import { useFullTicker } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { contractFormatters } from '../labels/contractFormatters';
import { PositionTitleRow } from '../labels/PositionTitleRow';
import { MarkPrice } from '../positions/LiveFigures';
import { liquidationPriceOf } from '../positions/liquidationPriceOf';

interface PositionHeadProps {
  readonly position: FuturesPosition;
  readonly contract: Contract;
}

/** Top of a sheet about a position: its name and the relevant prices. */
export function PositionHead({ position, contract }: PositionHeadProps) {
  const t = useText();
  const { symbol } = position;
  const { price, liquidation } = contractFormatters(contract);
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
      <LabelledValueGrid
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
