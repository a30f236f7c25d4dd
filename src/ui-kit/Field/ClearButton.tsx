import { CircleX } from 'lucide-react';
import { useText } from '@/texts';
import { IconButton } from '../IconButton/IconButton';

interface ClearButtonProps {
  onClear: () => void;
  /** Whether the button is always visible, not only while the field has the focus. */
  alwaysVisible?: boolean;
}

export function ClearButton({ onClear, alwaysVisible = false }: ClearButtonProps) {
  const t = useText();
  return (
    <IconButton
      icon={CircleX}
      size="small"
      label={t('kit_clear')}
      tabIndex={-1}
      // Keeps the focus in the field, so that the keyboard stays open.
      onMouseDown={(event) => event.preventDefault()}
      onClick={onClear}
      className={`-me-1 text-tertiary ${alwaysVisible ? '' : 'clear-on-focus'}`}
    />
  );
}
