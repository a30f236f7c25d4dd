import type { ReactNode } from 'react';
import type { FuturesOrderBase } from '@/data/futures/orders';
import { formatSlashedDate } from '@/lib/dates';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { PositionSymbolHeader } from '../labels/PositionSymbolHeader';
import { PositionTagRow } from '../labels/PositionTagRow';
import { sideOfOrder } from '../labels/positionLabels';

export interface OrderActions {
  readonly onCancel: () => void;
  /** Undefined if the order can't be edited here. */
  readonly onEdit?: (() => void) | undefined;
  /** Whether a tap on the contract's name selects the contract, for cards next to an order form. */
  readonly canSelectContract?: boolean | undefined;
}

interface OrderCardFrameProps extends OrderActions {
  readonly order: FuturesOrderBase;
  readonly children: ReactNode;
}

/**
 * Frame for all cards of open orders: contract, side, time, and the buttons to edit and cancel the
 * order.
 */
export function OrderCardFrame({
  order,
  children,
  onCancel,
  onEdit,
  canSelectContract,
}: OrderCardFrameProps) {
  const t = useText();
  const { symbol, positionType, mergeSplitMode, leverageLevel, ctime } = order;
  return (
    <Card className="space-y-3 p-3">
      <div className="space-y-1">
        <PositionSymbolHeader canSelectContract={canSelectContract} showsChart symbol={symbol} />
        <div className="flex flex-wrap items-center justify-between gap-x-2 gap-y-1">
          <PositionTagRow
            {...sideOfOrder(order)}
            marginMode={positionType}
            splitMode={mergeSplitMode}
            leverage={leverageLevel}
          />
          <time dir="ltr" className="ms-auto shrink-0 text-10 text-tertiary tabular-nums">
            {formatSlashedDate(ctime)}
          </time>
        </div>
      </div>
      {children}
      <div className="flex gap-3">
        {onEdit && (
          <Button kind="tonal" size="extraSmall" label={t('trade_edit')} onClick={onEdit} />
        )}
        <Button kind="tonal" size="extraSmall" label={t('trade_cancelOrder')} onClick={onCancel} />
      </div>
    </Card>
  );
}
