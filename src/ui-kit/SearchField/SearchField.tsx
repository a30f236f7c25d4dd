import { Search } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '../Icon';
import { TextField, type TextFieldProps } from '../TextField/TextField';

type SearchFieldProps = Omit<TextFieldProps, 'type' | 'leading' | 'label'>;

export function SearchField(props: SearchFieldProps) {
  const t = useText();
  return (
    <TextField
      size="medium"
      enterKeyHint="search"
      placeholder={t('common_homeSearch')}
      {...props}
      type="search"
      leading={<Icon icon={Search} size={18} className="text-tertiary" />}
    />
  );
}
