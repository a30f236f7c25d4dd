import { type ComponentType, useState } from 'react';
import {
  type Contract,
  type FuturesPosition,
  isWholePosition,
  positionKey,
  useFuturesPositions,
  usePresentContract,
  type WholePosition,
} from '@/data/futures/account';
import { useIsSending } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';
import { contractOrTell } from './contractOrTell';
import { useEnding } from './useEnding';
import { useSteady } from './useSteady';

export interface PositionSheetProps {
  /** As it is now. */
  readonly position: WholePosition;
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
  if (!isWholePosition(position)) return showToast(l10nTranslate('trade_detailsMissing'));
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
  readonly opened: WholePosition;
  readonly Content: ComponentType<PositionSheetProps>;
}

function Following({ opened, contract: known, Content, onDone }: FollowingProps) {
  const contract = usePresentContract(known);
  const positions = useFuturesPositions();
  const present = positions?.find(({ id }) => id === opened.id);
  const [position, setPosition] = useState(opened);
  if (present && present !== position && isWholePosition(present)) setPosition(present);

  const isSending = useIsSending(positionKey(opened.id));
  const hasEnded = positions !== undefined && !present && !isSending;
  const finish = useEnding(hasEnded, 'trade_positionNotExists', onDone);
  const steady = useSteady(position, isSending);
  return <Content position={steady} contract={contract} onDone={finish} />;
}
