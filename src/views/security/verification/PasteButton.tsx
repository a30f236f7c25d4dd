import { withPlainDigits } from '@/lib/numbers';
import { readClipboardText } from '@/platform/clipboard';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { showToast } from '@/ui-kit/Toast/showToast';

/** The code in the message that was copied with it; codes are often written with a gap. */
export const codeInMessage = (message: string): string =>
  withPlainDigits(message)
    .replace(/(?<=\d)[\s-](?=\d)/g, '')
    .match(/(?<!\d)\d{6}(?!\d)/)?.[0] ?? '';

interface PasteButtonProps {
  isCode: boolean;
  onPaste: (text: string) => void;
}

export function PasteButton({ isCode, onPaste }: PasteButtonProps) {
  const t = useText();
  async function paste() {
    const text = await readClipboardText();
    const found = isCode ? codeInMessage(text) : text;
    if (found) onPaste(found);
    else showToast(t('verification_nothingToPaste'));
  }
  return (
    <Button
      kind="tonal"
      size="extraSmall"
      fit="loose"
      label={t('common_paste')}
      onClick={paste}
      // The keyboard stays, also under a second tap.
      onMouseDown={(event) => event.preventDefault()}
    />
  );
}
