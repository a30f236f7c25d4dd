/*
 * Opens a sheet that reports how the sent steps ended. The list of failures drives everything:
 * styleOf derives one icon for the whole plan from it, and Outcome then displays either the
 * success text or a title and text for each failure, followed by any additional notes. A failure
 * whose message is null counts as unknown, not as refused, in the icon as well as in the colours.
 */
import { Check, CircleHelp, X } from 'lucide-react';
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { FailedStep } from './failedSteps';
import { additionalNotes, failureTexts } from './outcomeTexts';

const STYLES = {
  done: { icon: Check, colour: 'bg-success', ringColour: 'bg-success/22' },
  failed: { icon: X, colour: 'bg-danger', ringColour: 'bg-danger/22' },
  unknown: { icon: CircleHelp, colour: 'bg-warning', ringColour: 'bg-warning/22' },
} as const;

function styleOf(failures: readonly FailedStep[]) {
  // Has to come before the check below, because `every` is true for an empty list and a full
  // success would appear as unknown.
  if (failures.length === 0) return STYLES.done;
  // A single known refusal makes the whole outcome failed: messages null and null give unknown,
  // but null and a text give failed.
  return failures.every(({ message }) => message === null) ? STYLES.unknown : STYLES.failed;
}

interface StepSummary {
  /** Number of steps that the user has chosen, without unnecessary ones. */
  readonly stepCount: number;
  /** Whether these were all the steps that the assistant has advised. */
  readonly isWholePlan: boolean;
}

interface OutcomeProps extends StepSummary {
  readonly failures: readonly FailedStep[];
}

/**
 * The general success text is used only if the whole plan was chosen; otherwise the text speaks of
 * the chosen steps.
 */
export const doneText = (isWholePlan: boolean) =>
  l10nTranslate(isWholePlan ? 'ai_aiRebalanceExecuteResultSuccessBody' : 'ai_chosenExecuted');

function Outcome({ failures, stepCount, isWholePlan }: OutcomeProps) {
  const { icon, colour, ringColour } = styleOf(failures);
  return (
    <div className="space-y-4 pt-2 text-14">
      <h2 className="text-center font-bold text-18">
        {l10nTranslate('ai_aiRebalanceExecuteResultTitle')}
      </h2>
      <div className={`mx-auto grid size-13 place-items-center rounded-full ${ringColour}`}>
        <span className={`grid size-9 place-items-center rounded-full text-white ${colour}`}>
          <Icon icon={icon} size={24} />
        </span>
      </div>
      {failures.length === 0 && <p>{doneText(isWholePlan)}</p>}
      {failures.map((failure, index) => {
        // Colours are chosen for each failure separately, so a step with unknown result keeps its
        // warning colour even below the icon for failed.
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
