import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { canStillFollow, choiceKey, markActionUsed, useActionState } from './usedActions';

export interface CardAction {
  readonly id: string;
  readonly label: string;
  /** Where it answers false nothing has come of it, and it stays open. */
  readonly run: () => unknown;
}

interface ActionBarProps {
  cardKey: string;
  writtenAt: number | null;
  actions: readonly CardAction[];
  /** They lead to orders: taking one of them closes them all, for good. Others ask the next question. */
  isOneChoice?: boolean;
}

/** The ways on from an answer. Each can be taken once, within the hour. */
export function ActionBar({ cardKey, writtenAt, actions, isOneChoice = false }: ActionBarProps) {
  const keyOf = ({ id }: CardAction) =>
    isOneChoice ? choiceKey(cardKey) : `${cardKey}:action:${id}`;
  return (
    <div className="flex flex-wrap gap-2">
      {actions.map((action) => (
        <ActionButton
          key={action.id}
          action={action}
          actionKey={keyOf(action)}
          writtenAt={writtenAt}
          isQuestion={!isOneChoice}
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
  const isOpen = useActionState(actionKey, writtenAt, isQuestion) === 'open';
  const { isBusy, run } = useBusy({ holds: false });
  const take = () =>
    run(async () => {
      // The hour may have ended, or another tab may have been quicker, since it was drawn.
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
      onClick={take}
    />
  );
}
