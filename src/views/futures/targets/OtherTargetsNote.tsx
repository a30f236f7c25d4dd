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
import { addsToPosition } from './increasedPosition';

const TRIGGER_FIELDS = {
  takeProfit: 'takerProfitTrigger',
  stopLoss: 'stopLossTrigger',
} as const satisfies Record<TargetKind, keyof AttachedTpSl>;

interface OtherTargetsNoteProps {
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
export function OtherTargetsNote({ position, kind, contract, isWhole }: OtherTargetsNoteProps) {
  const t = useText();
  const format = contractFormatters(contract);
  const priceText = (price: string | null) => format.price(tryParseDecimal(price));
  const partialTargets = useFuturesTriggerOrders()?.filter(
    (order) =>
      isTargetOf(position)(order) && order.isBatch && order.triggerType === TriggerKind[kind],
  );
  const replacements = useOpenFuturesOrders()?.flatMap(({ otoOrder, ...order }) => {
    const price = otoOrder && !otoOrder.isBatch ? otoOrder[TRIGGER_FIELDS[kind]] : null;
    return price && isWhole && addsToPosition(order, position) ? [{ id: order.id, price }] : [];
  });
  return (
    <>
      {partialTargets?.map(({ id, triggerPrice, volume }) => {
        const coins = contractsToCoins(tryParseDecimal(volume), new Decimal(contract.multiplier));
        const quantity = `${format.coins(coins)} ${contract.base}`;
        return (
          <p key={id} className="text-tertiary">
            {t('trade_targetOfPart', { quantity, price: priceText(triggerPrice) })}
          </p>
        );
      })}
      {replacements?.map(({ id, price }) => (
        <p key={id} className="text-warning">
          {t('trade_targetToCome', { price: priceText(price) })}
        </p>
      ))}
    </>
  );
}
