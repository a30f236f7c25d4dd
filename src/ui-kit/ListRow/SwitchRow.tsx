import { Info } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import { useText } from '@/texts';
import { IconButton } from '../IconButton/IconButton';
import { Switch } from '../Switch/Switch';

interface SwitchRowProps {
  title: string;
  /** Second line, in a smaller font. */
  description?: ReactNode;
  /** Shown before the title, such as an icon. */
  leading?: ReactNode;
  checked: boolean;
  onChange: (checked: boolean) => void;
  /** Adds an info icon after the title. Called when the icon is tapped. */
  onInfo?: () => void;
  disabled?: boolean;
  className?: string;
}

/** Row with a switch, which a tap anywhere on the row toggles. */
export function SwitchRow({
  title,
  description,
  leading,
  checked,
  onChange,
  onInfo,
  disabled = false,
  className = 'px-4',
}: SwitchRowProps) {
  const t = useText();
  const id = useId();
  return (
    <div className={`relative flex min-h-13 items-center gap-3 py-2.5 ${className}`}>
      {leading}
      <span className="wrap-anywhere min-w-0 flex-1">
        <span className="flex items-center gap-1">
          <label
            htmlFor={id}
            className={`font-medium text-14 after:absolute after:inset-0 ${disabled ? 'text-hint' : ''}`}
          >
            {title}
          </label>
          {onInfo && (
            <IconButton
              icon={Info}
              size="small"
              label={t('kit_explain')}
              onClick={onInfo}
              className="z-1 text-tertiary"
            />
          )}
        </span>
        {description && <span className="mt-0.5 block text-12 text-secondary">{description}</span>}
      </span>
      <Switch id={id} checked={checked} onChange={onChange} disabled={disabled} />
    </div>
  );
}
