import { useEffect, useRef } from 'react';
import { positionList } from '@/data/futures/account';
import { type FuturesOrder, orderTargetKeys } from '@/data/futures/orders';
import { useIsSending } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { isNamedOrTell } from '../orders/isNamedOrTell';
import { useWaitingOrder } from '../orders/useWaitingOrder';
import { sizesOrTell } from '../sending/sizesOrTell';
import { contractOrTell } from '../sheets/contractOrTell';
import { OrderTargets, type OrderTargetsProps } from './OrderTargets';
import type { TypedTargets } from './TargetEntry';
import { tellFill } from './tellFill';

interface Ended {
  readonly last: FuturesOrder;
  readonly typed: TypedTargets;
}

/** The take profit and stop loss that a waiting order takes along into its position. */
export async function openOrderTargets(order: FuturesOrder): Promise<void> {
  const contract = contractOrTell(order.symbol);
  if (!contract || !isNamedOrTell(order, 'side', 'volume') || !sizesOrTell()) return;
  const positions = positionList.get();
  const isHere = watchPlace();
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
  if (ended) await tellFill(ended.last, contract, { typed: ended.typed, positions, isHere });
}

interface WhileOrderWaitsProps extends Omit<OrderTargetsProps, 'onType'> {
  readonly onEnded: (ended: Ended) => void;
}

function WhileOrderWaits({ onEnded, ...props }: WhileOrderWaitsProps) {
  const typed = useRef<TypedTargets>({});
  const attached = useRef(props.order.otoOrder);
  const keys = orderTargetKeys(props.order.id);
  const isAttaching = useIsSending(keys.attach);
  const isDetaching = useIsSending(keys.detach);
  const isSending = isAttaching || isDetaching;
  const waiting = useWaitingOrder({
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
    // With its first fill it hands them over to the position, and has none any more.
    if (otoOrder) attached.current = otoOrder;
  }, [otoOrder]);
  return (
    <OrderTargets
      {...waiting}
      onType={(kind, entry) => {
        typed.current = { ...typed.current, [kind]: entry };
      }}
    />
  );
}
