import { type ComponentType, useState } from 'react';
import {
  type Contract,
  type FuturesPosition,
  positionKey,
  useFuturesPositions,
  usePresentContract,
} from '@/data/futures/account';
import { useIsSending } from '@/data/sending';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { contractOrTell } from './contractOrTell';
import { useEnding } from './useEnding';
import { useSteady } from './useSteady';

export interface PositionSheetProps {
  /** As it is now. */
  readonly position: FuturesPosition;
  readonly contract: Contract;
  readonly onDone: () => void;
}

/** A sheet about one position. It follows that very position, and closes when it has ended. */
export async function openPositionSheet(
  position: FuturesPosition,
  Content: ComponentType<PositionSheetProps>,
  frame: Omit<Parameters<typeof openSheet>[0], 'content' | 'footer'>,
): Promise<void> {
  const contract = contractOrTell(position.symbol);
  if (!contract) return;
  await openSheet<void>({
    ...frame,
    content: (close) => (
      <Following
        opened={position}
        contract={contract}
        Content={Content}
        onDone={() => close(undefined)}
      />
    ),
  });
}

interface FollowingProps extends Omit<PositionSheetProps, 'position'> {
  readonly opened: FuturesPosition;
  readonly Content: ComponentType<PositionSheetProps>;
}

function Following({ opened, contract: known, Content, onDone }: FollowingProps) {
  const contract = usePresentContract(known);
  const positions = useFuturesPositions();
  const present = positions?.find(({ id }) => id === opened.id);
  const [position, setPosition] = useState(opened);
  if (present && present !== position) setPosition(present);

  const isSending = useIsSending(positionKey(opened.id));
  const hasEnded = positions !== undefined && !present && !isSending;
  const finish = useEnding(hasEnded, 'trade_positionNotExists', onDone);
  const steady = useSteady(position, isSending);
  return <Content position={steady} contract={contract} onDone={finish} />;
}
