import { Check, CircleHelp, X } from 'lucide-react';
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { FailedStep } from './failedSteps';
import { additionalNotes, failureTexts } from './outcomeTexts';

const LOOKS = {
  done: { icon: Check, colour: 'bg-success', ground: 'bg-success/22' },
  failed: { icon: X, colour: 'bg-danger', ground: 'bg-danger/22' },
  unknown: { icon: CircleHelp, colour: 'bg-warning', ground: 'bg-warning/22' },
} as const;

function lookOf(failures: readonly FailedStep[]) {
  if (failures.length === 0) return LOOKS.done;
  return failures.every(({ message }) => message === null) ? LOOKS.unknown : LOOKS.failed;
}

interface StepSummary {
  /** Number of steps that the user has chosen, without those whose target was already met. */
  readonly stepCount: number;
  /** Whether these were all the steps that the assistant has advised. */
  readonly isAll: boolean;
}

interface OutcomeProps extends StepSummary {
  readonly failures: readonly FailedStep[];
}

export const doneText = (isAll: boolean) =>
  l10nTranslate(isAll ? 'ai_aiRebalanceExecuteResultSuccessBody' : 'ai_chosenExecuted');

function Outcome({ failures, stepCount, isAll }: OutcomeProps) {
  const { icon, colour, ground } = lookOf(failures);
  return (
    <div className="space-y-4 pt-2 text-14">
      <h2 className="text-center font-bold text-18">
        {l10nTranslate('ai_aiRebalanceExecuteResultTitle')}
      </h2>
      <div className={`mx-auto grid size-13 place-items-center rounded-full ${ground}`}>
        <span className={`grid size-9 place-items-center rounded-full text-white ${colour}`}>
          <Icon icon={icon} size={24} />
        </span>
      </div>
      {failures.length === 0 && <p>{doneText(isAll)}</p>}
      {failures.map((failure, index) => {
        const { title, text } = failureTexts(failure);
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: the list doesn't change
          <div key={index}>
            <p
              className={`font-medium ${failure.message === null ? 'text-warning' : 'text-danger'}`}
            >
              {title}
            </p>
            <p>{text}</p>
          </div>
        );
      })}
      {additionalNotes(failures, stepCount).map((text) => (
        <p key={text}>{text}</p>
      ))}
    </div>
  );
}

/**
 * Shows whether all steps were carried out, which were refused and why, and which are still
 * unknown.
 */
export const showOutcome = (failures: readonly FailedStep[], steps: StepSummary) =>
  openSheet<void>({
    label: l10nTranslate('ai_aiRebalanceExecuteResultTitle'),
    content: () => <Outcome failures={failures} {...steps} />,
    footer: (close) => (
      <Button label={l10nTranslate('common_confirm')} onClick={() => close(undefined)} />
    ),
  });
