import { Search } from 'lucide-react';
import type { KeyboardEvent } from 'react';
import { useText } from '@/texts';
import { Icon } from '../Icon';
import { TextField, type TextFieldProps } from '../TextField/TextField';

type SearchFieldProps = Omit<TextFieldProps, 'type' | 'leading' | 'label'>;

/** The results follow the typing: the search key only puts the keyboard away. */
function closeKeyboard({ key, nativeEvent, currentTarget }: KeyboardEvent<HTMLInputElement>) {
  if (key === 'Enter' && !nativeEvent.isComposing) currentTarget.blur();
}

export function SearchField(props: SearchFieldProps) {
  const t = useText();
  return (
    <TextField
      size="medium"
      enterKeyHint="search"
      placeholder={t('common_homeSearch')}
      onKeyDown={closeKeyboard}
      {...props}
      type="search"
      leading={<Icon icon={Search} size={18} className="text-tertiary" />}
    />
  );
}
