import { Search } from 'lucide-react';
import { useText } from '@/texts';
import { fieldBoxClasses } from '../Field/FieldBox';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { TextField, type TextFieldProps } from '../TextField/TextField';

type SearchFieldProps = Omit<TextFieldProps, 'type' | 'leading' | 'label'>;

const SearchIcon = () => <Icon icon={Search} size={18} className="text-secondary" />;

export function SearchField(props: SearchFieldProps) {
  const t = useText();
  return (
    <TextField
      size="medium"
      enterKeyHint="search"
      placeholder={t('common_homeSearch')}
      {...props}
      type="search"
      leading={<SearchIcon />}
    />
  );
}

interface SearchLinkProps {
  onClick: () => void;
  /** By default "Search". */
  text?: string;
}

/** Button that looks like a search field and opens the search page. */
export function SearchLink({ onClick, text }: SearchLinkProps) {
  const t = useText();
  return (
    <PressableSurface
      onClick={onClick}
      className={`w-full min-w-0 flex-1 text-secondary ${fieldBoxClasses({ size: 'medium' })}`}
    >
      <SearchIcon />
      <span className="truncate">{text ?? t('common_homeSearch')}</span>
    </PressableSurface>
  );
}
