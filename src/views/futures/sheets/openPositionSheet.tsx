import { type ReactNode, useState } from 'react';
import {
  type CompletePosition,
  type Contract,
  type FuturesPosition,
  isCompletePosition,
  type PositionChange,
  positionActionKey,
  useFuturesPositions,
  useLatestContract,
} from '@/data/futures/account';
import { useIsSending } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { showToast } from '@/ui-kit/Toast/showToast';
import { findContractOrNotify } from './findContractOrNotify';
import { useCloseWhenEnded } from './useCloseWhenEnded';
import { useFrozenWhileSending } from './useFrozenWhileSending';

export interface PositionSheetProps {
  /** Current state of the position. */
  readonly position: CompletePosition;
  readonly contract: Contract;
  readonly onDone: () => void;
}

type Content = (props: PositionSheetProps) => ReactNode;

type SheetOptions = Omit<Parameters<typeof openSheet>[0], 'content' | 'footer'> & {
  /** Changes that can be sent from the sheet. */
  readonly changes: readonly PositionChange[];
};

/**
 * Opens a sheet about a position. The sheet always shows the current state of the position, and
 * closes when the position has ended.
 */
export async function openPositionSheet(
  position: FuturesPosition,
  content: Content,
  { changes, ...sheetOptions }: SheetOptions,
): Promise<void> {
  const contract = findContractOrNotify(position.symbol);
  if (!contract) return;
  if (!isCompletePosition(position)) return showToast(l10nTranslate('trade_detailsMissing'));
  await openSheet<void>({
    ...sheetOptions,
    content: (close) => (
      <LivePositionSheet
        initialPosition={position}
        contract={contract}
        content={content}
        changes={changes}
        onDone={() => close(undefined)}
      />
    ),
  });
}

interface LivePositionSheetProps
  extends Omit<PositionSheetProps, 'position'>,
    Pick<SheetOptions, 'changes'> {
  readonly initialPosition: CompletePosition;
  readonly content: Content;
}

function LivePositionSheet({
  initialPosition,
  contract: initialContract,
  content,
  changes,
  onDone,
}: LivePositionSheetProps) {
  const contract = useLatestContract(initialContract);
  const positions = useFuturesPositions();
  const currentPosition = positions?.find(({ id }) => id === initialPosition.id);
  const [position, setPosition] = useState(initialPosition);
  if (currentPosition && currentPosition !== position && isCompletePosition(currentPosition))
    setPosition(currentPosition);

  const isSending = useIsSending(
    ...changes.map((change) => positionActionKey(initialPosition.id, change)),
  );
  const hasEnded = positions !== undefined && !currentPosition && !isSending;
  const finish = useCloseWhenEnded(hasEnded, 'trade_positionNotExists', onDone);
  const frozenPosition = useFrozenWhileSending(position, isSending);
  return content({ position: frozenPosition, contract, onDone: finish });
}
