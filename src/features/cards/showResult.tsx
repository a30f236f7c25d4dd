import { CircleCheckBig, CircleX } from 'lucide-react';
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { openSheet } from '@/ui-kit/Sheet/openSheet';

interface Result {
  readonly isSuccess: boolean;
  readonly title: string;
  readonly text: string;
  /** "Confirm" by default. */
  readonly button?: string;
}

/** Shows whether an action has succeeded. Returns whether the user has tapped the button. */
export async function showResult({ isSuccess, title, text, button }: Result): Promise<boolean> {
  const isConfirmed = await openSheet<true>({
    title,
    content: () => (
      <div className="flex flex-col items-center gap-6 py-4 text-center">
        <Icon
          icon={isSuccess ? CircleCheckBig : CircleX}
          size={80}
          className={isSuccess ? 'text-success' : 'text-danger'}
        />
        <p className="wrap-anywhere whitespace-pre-line text-14">{text}</p>
      </div>
    ),
    footer: (close) => (
      <Button label={button ?? l10nTranslate('common_confirm')} onClick={() => close(true)} />
    ),
  });
  return isConfirmed === true;
}
