import { Check, Info } from 'lucide-react';
import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { Icon } from '../Icon';
import { IconButton } from '../IconButton/IconButton';

interface CheckRowProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /** A text, or a `LinkText` for an agreement. */
  children: ReactNode;
  /** An icon after the text that explains the choice. */
  onInfo?: (() => void) | undefined;
  disabled?: boolean;
}

export function CheckRow({ checked, onChange, children, onInfo, disabled }: CheckRowProps) {
  const t = useText();
  return (
    <span className="flex items-center gap-1">
      <label className="flex min-h-11 min-w-0 items-center gap-2 text-12 text-secondary has-disabled:text-hint">
        <span className="relative grid shrink-0 place-items-center">
          <input
            type="checkbox"
            checked={checked}
            disabled={disabled}
            onChange={(event) => onChange(event.target.checked)}
            className="peer size-4 appearance-none rounded border border-n300 outline-offset-2 outline-accent transition-colors checked:border-accent checked:bg-accent focus-visible:outline-2 disabled:opacity-50"
          />
          <Icon
            icon={Check}
            size={12}
            className="pointer-events-none absolute text-on-strong opacity-0 transition-opacity peer-checked:opacity-100"
          />
        </span>
        <span className="min-w-0">{children}</span>
      </label>
      {onInfo && (
        <IconButton
          icon={Info}
          size="small"
          label={t('kit_explain')}
          onClick={onInfo}
          className="text-tertiary"
        />
      )}
    </span>
  );
}
