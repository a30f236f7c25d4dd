import { ScanLine } from 'lucide-react';
import { removeInvisible } from '@/lib/text/removeInvisible';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { ClearButton } from '@/ui-kit/Field/ClearButton';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { TextArea } from '@/ui-kit/TextArea/TextArea';
import { FillButtons } from './FillButtons';

interface AddressFieldProps {
  value: string;
  onChange: (address: string) => void;
  onAddressBook?: (() => void) | undefined;
  error?: string | undefined;
  note?: string | undefined;
  disabled?: boolean;
}

/**
 * Removes line breaks and invisible characters, which an address can contain if it was copied from
 * a message.
 */
const toSingleLine = (text: string) => removeInvisible(text).replace(/[\r\n]+/g, '');

/** Field for an address outside the exchange. Always shows the complete address. */
export function AddressField({
  value,
  onChange,
  onAddressBook,
  error,
  note,
  disabled = false,
}: AddressFieldProps) {
  const t = useText();
  const changeAddress = (text: string) => onChange(toSingleLine(text));
  async function scan() {
    const text = await push('/dwScanAddressQRCode');
    if (text && text.toUpperCase() !== 'CANCEL') changeAddress(text);
  }
  return (
    <TextArea
      dir="ltr"
      minLines={1}
      maxLines={5}
      label={t('assets_dwWithdrawAddress')}
      placeholder={t('assets_dwAddressLongPressPaste')}
      value={value}
      onChange={changeAddress}
      error={error}
      note={note}
      disabled={disabled}
      autoComplete="off"
      autoCapitalize="none"
      spellCheck={false}
      enterKeyHint="done"
      trailing={value && !disabled && <ClearButton alwaysVisible onClear={() => onChange('')} />}
      actions={
        !disabled && (
          <FillButtons onPaste={changeAddress} onAddressBook={onAddressBook}>
            <IconButton
              size="small"
              icon={ScanLine}
              label={t('assets_dwScanQrCode')}
              onClick={scan}
            />
          </FillButtons>
        )
      }
    />
  );
}
