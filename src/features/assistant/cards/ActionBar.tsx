import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { canStillFollow, choiceKey, markActionUsed, useCardActionState } from './usedActions';

export interface CardAction {
  readonly id: string;
  readonly label: string;
  /** If it returns false, the action isn't marked as used and stays available. */
  readonly run: () => unknown;
}

interface ActionBarProps {
  cardKey: string;
  writtenAt: number | null;
  actions: readonly CardAction[];
  /**
   * For actions that lead to orders: using one disables all of them permanently. Other actions ask
   * the assistant a further question, and each can be used once.
   */
  allowsOnlyOne?: boolean;
}

/**
 * Buttons for the next steps after an answer. They work for an hour after the answer was written.
 */
export function ActionBar({ cardKey, writtenAt, actions, allowsOnlyOne = false }: ActionBarProps) {
  const keyOf = ({ id }: CardAction) =>
    allowsOnlyOne ? choiceKey(cardKey) : `${cardKey}:action:${id}`;
  return (
    <div className="flex flex-wrap gap-2">
      {actions.map((action) => (
        <ActionButton
          key={action.id}
          action={action}
          actionKey={keyOf(action)}
          writtenAt={writtenAt}
          isQuestion={!allowsOnlyOne}
        />
      ))}
    </div>
  );
}

interface ActionButtonProps {
  action: CardAction;
  actionKey: string;
  writtenAt: number | null;
  isQuestion: boolean;
}

function ActionButton({ action, actionKey, writtenAt, isQuestion }: ActionButtonProps) {
  const isOpen = useCardActionState(actionKey, writtenAt, isQuestion) === 'open';
  const { isBusy, run } = useBusy({ blocksPage: false });
  const handleClick = () =>
    run(async () => {
      // Since the button was rendered, the action may have expired or been used in another tab.
      if (!(await canStillFollow(actionKey, writtenAt, isQuestion))) return;
      if ((await action.run()) !== false) await markActionUsed(actionKey);
    });
  return (
    <Button
      kind="tonal"
      size="extraSmall"
      fit="loose"
      label={action.label}
      loading={isBusy}
      disabled={!isOpen}
      onClick={handleClick}
    />
  );
}
