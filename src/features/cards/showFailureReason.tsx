import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';

interface FailureAction<Choice> {
  readonly choice: Choice;
  /** Text key of the label. */
  readonly label: string;
}

interface FailureActions<Choice> {
  /** "Got it" by default. */
  readonly main?: FailureAction<Choice>;
  readonly other?: FailureAction<Choice> | undefined;
}

/**
 * Shows why something has failed, and offers what to do next. Returns the user's choice, or
 * undefined if they only close the sheet.
 */
export const showFailureReason = <Choice extends string>(
  title: string,
  reason: string,
  { main, other }: FailureActions<Choice> = {},
): Promise<Choice | undefined> =>
  openSheet<Choice | undefined>({
    title,
    content: () => (
      <p className="wrap-anywhere whitespace-pre-line py-4 text-14">
        {reason || l10nTranslate('cards_noReason')}
      </p>
    ),
    footer: (close) => (
      <TwoButtonBar
        secondary={
          other && { label: l10nTranslate(other.label), onClick: () => close(other.choice) }
        }
        primary={{
          label: l10nTranslate(main?.label ?? 'assets_gotIt'),
          onClick: () => close(main?.choice),
        }}
      />
    ),
  });
