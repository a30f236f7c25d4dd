import { Info, TriangleAlert } from 'lucide-react';
import type { MemoRule } from '@/data/networks';
import { useText } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { TextField } from '@/ui-kit/TextField/TextField';

/**
 * Excludes the invisible characters that chat apps add to copied text, but not those that join
 * letters or emoji.
 */
const ALLOWED_CHARACTER = /[^\p{Cf}]|\p{Join_Control}/u;

interface MemoFieldProps {
  rule: MemoRule;
  value: string;
  onChange: (memo: string) => void;
  disabled?: boolean;
}

/** Field for the memo that some networks require in addition to the address. */
export function MemoField({ rule, value, onChange, disabled = false }: MemoFieldProps) {
  const t = useText();
  if (rule === 'none') return null;
  const explain = () =>
    confirm({
      image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
      message: t('assets_addressTagAlert'),
      messageAlign: 'start',
      confirmText: t('assets_gotIt'),
    });
  return (
    <TextField
      dir="ltr"
      label={t('assets_dwAddressTagItemTitle') + (rule === 'needed' ? ' *' : '')}
      placeholder={t('assets_addressTagHint')}
      value={value}
      onChange={onChange}
      allowed={ALLOWED_CHARACTER}
      disabled={disabled}
      required={rule === 'needed'}
      actions={
        <IconButton
          icon={Info}
          size="small"
          label={t('kit_explain')}
          onClick={explain}
          className="-me-1 text-secondary"
        />
      }
    />
  );
}
