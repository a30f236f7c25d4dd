import { type ReactNode, useState } from 'react';
import {
  type Contract,
  type FuturesPosition,
  isWholePosition,
  type PositionChange,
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

type Content = (props: PositionSheetProps) => ReactNode;

type SheetOptions = Omit<Parameters<typeof openSheet>[0], 'content' | 'footer'> & {
  /** What can be sent from it. */
  readonly changes: readonly PositionChange[];
};

/** A sheet about one position. It follows that very position, and closes when it has ended. */
export async function openPositionSheet(
  position: FuturesPosition,
  content: Content,
  { changes, ...frame }: SheetOptions,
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
        content={content}
        changes={changes}
        onDone={() => close(undefined)}
      />
    ),
  });
}

interface FollowingProps
  extends Omit<PositionSheetProps, 'position'>,
    Pick<SheetOptions, 'changes'> {
  readonly opened: WholePosition;
  readonly content: Content;
}

function Following({ opened, contract: known, content, changes, onDone }: FollowingProps) {
  const contract = usePresentContract(known);
  const positions = useFuturesPositions();
  const present = positions?.find(({ id }) => id === opened.id);
  const [position, setPosition] = useState(opened);
  if (present && present !== position && isWholePosition(present)) setPosition(present);

  const isSending = useIsSending(...changes.map((change) => positionKey(opened.id, change)));
  const hasEnded = positions !== undefined && !present && !isSending;
  const finish = useEnding(hasEnded, 'trade_positionNotExists', onDone);
  const steady = useSteady(position, isSending);
  return content({ position: steady, contract, onDone: finish });
}
