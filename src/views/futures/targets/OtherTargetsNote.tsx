import type { Contract, FuturesPosition } from '@/data/futures/account';
import {
  type AttachedTpSl,
  isTargetOf,
  type TargetKind,
  TriggerKind,
  useFuturesTriggerOrders,
  useOpenFuturesOrders,
} from '@/data/futures/orders';
import { Decimal, tryParseDecimal } from '@/lib/decimal';
import { contractsToCoins } from '@/lib/futures';
import { useText } from '@/texts';
import { contractFormatters } from '../labels/contractFormatters';
import { addsToPosition } from './joinedPosition';

const TRIGGERS = {
  takeProfit: 'takerProfitTrigger',
  stopLoss: 'stopLossTrigger',
} as const satisfies Record<TargetKind, keyof AttachedTpSl>;

interface OtherTargetsProps {
  readonly position: FuturesPosition;
  readonly kind: TargetKind;
  readonly contract: Contract;
  /** Whether the target in the field covers the whole position. */
  readonly isWhole: boolean;
}

/**
 * Notes about a target's field: which targets exist for parts of the position, and which open
 * orders will replace the target in the field.
 */
export function OtherTargetsNote({ position, kind, contract, isWhole }: OtherTargetsProps) {
  const t = useText();
  const figures = contractFormatters(contract);
  const priceText = (price: string | null) => figures.price(tryParseDecimal(price));
  const parts = useFuturesTriggerOrders()?.filter(
    (order) =>
      isTargetOf(position)(order) && order.isBatch && order.triggerType === TriggerKind[kind],
  );
  const coming = useOpenFuturesOrders()?.flatMap(({ otoOrder, ...order }) => {
    const price = otoOrder && !otoOrder.isBatch ? otoOrder[TRIGGERS[kind]] : null;
    return price && isWhole && addsToPosition(order, position) ? [{ id: order.id, price }] : [];
  });
  return (
    <>
      {parts?.map(({ id, triggerPrice, volume }) => {
        const coins = contractsToCoins(tryParseDecimal(volume), new Decimal(contract.multiplier));
        const quantity = `${figures.coins(coins)} ${contract.base}`;
        return (
          <p key={id} className="text-tertiary">
            {t('trade_targetOfPart', { quantity, price: priceText(triggerPrice) })}
          </p>
        );
      })}
      {coming?.map(({ id, price }) => (
        <p key={id} className="text-warning">
          {t('trade_targetToCome', { price: priceText(price) })}
        </p>
      ))}
    </>
  );
}
