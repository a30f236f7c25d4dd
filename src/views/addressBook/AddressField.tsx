import { BookUser, ClipboardPaste, ScanLine } from 'lucide-react';
import { push } from '@/navigation';
import { readClipboardText } from '@/platform/clipboard';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { TextArea } from '@/ui-kit/TextArea/TextArea';

interface AddressFieldProps {
  value: string;
  onChange: (address: string) => void;
  onAddressBook?: (() => void) | undefined;
  error?: string | undefined;
  disabled?: boolean;
}

/** An address is one line, however it was written in a message. */
const inOneLine = (text: string) => text.replace(/[\r\n]+/g, '');

/** An address outside the exchange: typed, pasted, scanned or chosen. All of it is always in sight. */
export function AddressField({
  value,
  onChange,
  onAddressBook,
  error,
  disabled = false,
}: AddressFieldProps) {
  const t = useText();
  const take = (text: string) => onChange(inOneLine(text));
  async function paste() {
    const text = await readClipboardText();
    if (text) take(text);
  }
  async function scan() {
    const text = await push('/dwScanAddressQRCode');
    if (typeof text === 'string' && text.toUpperCase() !== 'CANCEL') take(text);
  }
  const button = { size: 'small', className: 'text-secondary' } as const;
  return (
    <TextArea
      dir="ltr"
      minLines={1}
      maxLines={5}
      label={t('assets_dwWithdrawAddress')}
      placeholder={t('assets_dwAddressLongPressPaste')}
      value={value}
      onChange={take}
      error={error}
      disabled={disabled}
      autoComplete="off"
      autoCapitalize="none"
      spellCheck={false}
      enterKeyHint="done"
      actions={
        !disabled && (
          <span className="flex gap-5">
            <IconButton
              {...button}
              icon={ClipboardPaste}
              label={t('common_paste')}
              onClick={paste}
            />
            {onAddressBook && (
              <IconButton
                {...button}
                icon={BookUser}
                label={t('assets_dwAddressBook')}
                onClick={onAddressBook}
              />
            )}
            <IconButton
              {...button}
              icon={ScanLine}
              label={t('assets_dwScanQrCode')}
              onClick={scan}
            />
          </span>
        )
      }
    />
  );
}
