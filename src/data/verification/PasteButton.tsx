import { withPlainDigits } from '@/lib/numbers';
import { readClipboardText } from '@/platform/clipboard';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { showToast } from '@/ui-kit/Toast/showToast';

/** The code may stand in the middle of the message that it came with, and have a gap in it. */
const codeIn = (text: string) =>
  withPlainDigits(text)
    .replace(/(?<=\d)[\s-](?=\d)/g, '')
    .match(/(?<!\d)\d{6}(?!\d)/)?.[0] ?? '';

export function PasteButton({ isCode, onPaste }: PasteButtonProps) {
  const t = useText();
  async function paste() {
    const text = await readClipboardText();
    const found = isCode ? codeIn(text) : text;
    if (found) onPaste(found);
    else showToast(t('verification_nothingToPaste'));
  }
  return (
    <Button kind="tonal" size="extraSmall" fit="loose" label={t('common_paste')} onClick={paste} />
  );
}

interface PasteButtonProps {
  isCode: boolean;
  onPaste: (text: string) => void;
}
