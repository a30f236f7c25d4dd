import {
  type Contract,
  type FuturesPosition,
  holdingOf,
  useFuturesPositions,
  useHasFuturesAccount,
  usePnlPriceBasis,
} from '@/data/futuresAccount';
import { useFullTicker, useSymbol } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { positionSize, returnOnMargin, unrealisedProfit } from '@/lib/futures';
import { formatDecimal, prefixPlusSign } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { PositionTitleRow } from '@/views/futures';
import { NothingHere } from '../account/NothingHere';

/** What the user holds, of all contracts. */
export function Positions({ contract }: { readonly contract: Contract }) {
  const positions = useFuturesPositions();
  const hasAccount = useHasFuturesAccount();
  if (!hasAccount || positions?.length === 0) return <NothingHere quote={contract.quote} />;
  if (!positions) return <CardListSkeleton cards={1} />;
  return (
    <div className="space-y-3 pt-3">
      {positions.map((position) => (
        <PositionLine key={position.id} position={position} />
      ))}
    </div>
  );
}

function PositionLine({ position }: { readonly position: FuturesPosition }) {
  const t = useText();
  const { symbol, marginCoin, orderSide, openAvgPrice } = position;
  const contract = useSymbol('future', symbol);
  const basis = usePnlPriceBasis();
  const price = useFullTicker('future', symbol, (ticker) =>
    basis === 'mark' ? ticker?.signPrice : ticker?.close,
  );
  const holding = holdingOf(position, contract);
  const profit = unrealisedProfit(holding, tryParseDecimal(price || position.indexPrice));
  const share = returnOnMargin(profit, holding.margin);
  const size = positionSize(holding, null);
  return (
    <Card className="space-y-3 p-3">
      <PositionTitleRow
        symbol={symbol}
        buys={orderSide === 'BUY'}
        marginMode={position.positionType}
        splitMode={position.mergeSplitMode}
        leverage={position.leverageLevel}
      />
      <FigureGrid
        figures={[
          {
            label: `${t('trade_quantity')} (${contract?.base ?? ''})`,
            value: size && formatDecimal(size, contract?.quantityPrecision),
          },
          {
            label: t('trade_openAvgPrice'),
            value: formatDecimal(openAvgPrice, contract?.pricePrecision),
          },
          {
            label: `${t('trade_unrealPnl')} (${marginCoin})`,
            value: profit && prefixPlusSign(formatDecimal(profit, 2)),
            note: share && `${prefixPlusSign(formatDecimal(share.times(100), 2))}%`,
            valueClassName: signedValueColour(profit?.toString()),
          },
        ]}
      />
    </Card>
  );
}
