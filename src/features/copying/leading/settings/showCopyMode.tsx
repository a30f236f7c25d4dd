import { l10nTranslate } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { openSheet } from '@/ui-kit/Sheet/openSheet';

/** Explains the copy mode. There is only one, so the user can't change it. */
export const showCopyMode = () =>
  openSheet<void>({
    title: l10nTranslate('trade_copyMode'),
    content: (close) => (
      <ChoiceButton
        selected
        onClick={() => close()}
        className="w-full rounded-lg border p-3 text-start"
      >
        <span className="block font-medium text-14">{l10nTranslate('trade_smartCopy')}</span>
        <span className="mt-1.5 block text-12 text-secondary">
          {l10nTranslate('trade_smartCopyTips')}
        </span>
      </ChoiceButton>
    ),
  });
