import { useEffect, useRef } from 'react';
import { positionList } from '@/data/futures/account';
import { type FuturesOrder, orderTargetKeys } from '@/data/futures/orders';
import { useIsSending } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { hasDetailsOrNotify } from '../orders/hasDetailsOrNotify';
import { useOrderForSheet } from '../orders/useOrderForSheet';
import { hasContractSizesOrNotify } from '../sending/hasContractSizesOrNotify';
import { findContractOrNotify } from '../sheets/findContractOrNotify';
import { notifyIfFilled } from './notifyIfFilled';
import { OrderTargetsForm, type OrderTargetsFormProps } from './OrderTargetsForm';
import type { TypedTargets } from './TargetEntry';

interface Ended {
  readonly last: FuturesOrder;
  readonly typed: TypedTargets;
}

/**
 * Lets the user edit the take profit and stop loss that an open order passes on to its position.
 */
export async function editOrderTargets(order: FuturesOrder): Promise<void> {
  const contract = findContractOrNotify(order.symbol);
  if (!contract || !hasDetailsOrNotify(order, 'side', 'volume') || !hasContractSizesOrNotify())
    return;
  const positions = positionList.get();
  const isHere = createStillHereCheck();
  const ended = await openSheet<Ended | undefined>({
    title: l10nTranslate('trade_tpsl'),
    height: 'full',
    padding: 'none',
    scroll: false,
    content: (close) => (
      <WhileOrderWaits
        order={order}
        contract={contract}
        onDone={() => close(undefined)}
        onEnded={close}
      />
    ),
  });
  if (ended) await notifyIfFilled(ended.last, contract, { typed: ended.typed, positions, isHere });
}

interface WhileOrderWaitsProps extends Omit<OrderTargetsFormProps, 'onType'> {
  readonly onEnded: (ended: Ended) => void;
}

function WhileOrderWaits({ onEnded, ...props }: WhileOrderWaitsProps) {
  const typed = useRef<TypedTargets>({});
  const attached = useRef(props.order.otoOrder);
  const keys = orderTargetKeys(props.order.id);
  const isAttaching = useIsSending(keys.attach);
  const isDetaching = useIsSending(keys.detach);
  const isSending = isAttaching || isDetaching;
  const waiting = useOrderForSheet({
    ...props,
    isSending,
    onEnded: (last) =>
      onEnded({
        last: { ...last, otoOrder: last.otoOrder ?? attached.current },
        typed: typed.current,
      }),
  });
  const { otoOrder } = waiting.order;
  useEffect(() => {
    // At its first fill, an order passes its targets on to the position, and no longer contains
    // them.
    if (otoOrder) attached.current = otoOrder;
  }, [otoOrder]);
  return (
    <OrderTargetsForm
      {...waiting}
      onType={(kind, entry) => {
        typed.current = { ...typed.current, [kind]: entry };
      }}
    />
  );
}
