/*
 * Opens the sheet for an open order's targets and deals with the order ending meanwhile.
 * `LiveOrderTargetsForm` records what the user types and which targets the order last contained.
 * If the order ends, it closes the sheet with both, and `editOrderTargets` hands them to
 * `notifyIfFilled`. After a normal completion the sheet closes with undefined, and nothing
 * follows.
 */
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

interface EndedOrder {
  readonly order: FuturesOrder;
  readonly typed: TypedTargets;
}

/**
 * Lets the user edit the take profit and stop loss that an open order passes on to its position.
 */
export async function editOrderTargets(order: FuturesOrder): Promise<void> {
  const contract = findContractOrNotify(order.symbol);
  if (!contract || !hasDetailsOrNotify(order, 'side', 'volume') || !hasContractSizesOrNotify())
    return;
  // Must be read before the sheet opens. `notifyIfFilled` compares these sizes with the later ones
  // to recognize a position that the order has created.
  const positions = positionList.get();
  const isStillHere = createStillHereCheck();
  const ended = await openSheet<EndedOrder | undefined>({
    title: l10nTranslate('trade_tpsl'),
    height: 'full',
    padding: 'none',
    scroll: false,
    content: (close) => (
      <LiveOrderTargetsForm
        order={order}
        contract={contract}
        onDone={() => close(undefined)}
        onEnded={close}
      />
    ),
  });
  if (ended)
    await notifyIfFilled(ended.order, contract, {
      typed: ended.typed,
      positions,
      isStillHere,
    });
}

interface LiveOrderTargetsFormProps extends Omit<OrderTargetsFormProps, 'onEditTarget'> {
  readonly onEnded: (ended: EndedOrder) => void;
}

function LiveOrderTargetsForm({ onEnded, ...props }: LiveOrderTargetsFormProps) {
  // A ref, because the typed entries are only read when the order ends, and recording them needn't
  // render the form again.
  const typed = useRef<TypedTargets>({});
  const attached = useRef(props.order.otoOrder);
  const keys = orderTargetKeys(props.order.id);
  const isAttaching = useIsSending(keys.attach);
  const isDetaching = useIsSending(keys.detach);
  // Setting and removing targets are separate requests with their own keys; the form counts as
  // sending during either.
  const isSending = isAttaching || isDetaching;
  const formProps = useOrderForSheet({
    ...props,
    isSending,
    // Falls back to the last known targets, because `notifyIfFilled` would otherwise take those
    // already passed on for missing, and offer to set them again.
    onEnded: (last) =>
      onEnded({
        order: { ...last, otoOrder: last.otoOrder ?? attached.current },
        typed: typed.current,
      }),
  });
  const { otoOrder } = formProps.order;
  useEffect(() => {
    // At its first fill, an order passes its targets on to the position, and no longer contains
    // them.
    if (otoOrder) attached.current = otoOrder;
  }, [otoOrder]);
  return (
    <OrderTargetsForm
      {...formProps}
      onEditTarget={(kind, entry) => {
        // Replaces only the edited kind, so that a typed take profit survives a later edit of the
        // stop loss.
        typed.current = { ...typed.current, [kind]: entry };
      }}
    />
  );
}
