import { useText } from '@/texts';
import { TextField } from '@/ui-kit/TextField/TextField';

interface RemarkFieldProps {
  value: string;
  onChange: (remark: string) => void;
  maxLength?: number;
}

export function RemarkField(props: RemarkFieldProps) {
  const t = useText();
  return (
    <TextField
      label={t('assets_dwRemark')}
      placeholder={t('assets_dwPleaseAddRemarks')}
      counter={props.maxLength !== undefined}
      {...props}
    />
  );
}
