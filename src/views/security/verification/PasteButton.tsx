import { toAsciiDigits } from '@/lib/numbers';
import { readClipboardText } from '@/platform/clipboard';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { showToast } from '@/ui-kit/Toast/showToast';

const CODE = /(?<!\d)\d{6}(?!\d)/;

/** Returns the verification code in a copied message. Many are written with a gap: "123 456". */
export function codeInMessage(message: string): string {
  const text = toAsciiDigits(message);
  const withoutGaps = text.replace(/(?<=\d)[\s-](?=\d)/g, '');
  // In "123456 5 min" the gap separates the code from the next number.
  const [code = ''] = CODE.exec(withoutGaps) ?? CODE.exec(text) ?? [];
  return code;
}

interface PasteButtonProps {
  isCode: boolean;
  onPaste: (text: string) => void;
}

export function PasteButton({ isCode, onPaste }: PasteButtonProps) {
  const t = useText();
  async function paste() {
    const text = await readClipboardText();
    const pasted = isCode ? codeInMessage(text) : text;
    if (pasted) onPaste(pasted);
    else showToast(t('verification_nothingToPaste'));
  }
  return (
    <Button
      kind="tonal"
      size="extraSmall"
      fit="loose"
      label={t('common_paste')}
      onClick={paste}
      // Keeps the focus in the field, so that the keyboard stays open.
      onMouseDown={(event) => event.preventDefault()}
    />
  );
}
