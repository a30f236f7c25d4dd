/*
 * Lays out a checkbox with its text and an optional info icon. The text sits in the checkbox's
 * label, so a tap on it ticks the box, while the icon stays outside the label and only calls
 * `onInfo`. The row keeps no state: the owner must pass the new `checked` back.
 */
import { Info } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import { useText } from '@/texts';
import { IconButton } from '../IconButton/IconButton';
import { Checkbox } from './Checkbox';

interface CheckRowProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /** Text, or a `LinkText` for an agreement with links. */
  children: ReactNode;
  /** Adds an info icon after the text. Called when the icon is tapped. */
  onInfo?: (() => void) | undefined;
  disabled?: boolean;
}

export function CheckRow({ checked, onChange, children, onInfo, disabled }: CheckRowProps) {
  const t = useText();
  // Ties the label to its own checkbox, however many rows are on the page.
  const id = useId();
  return (
    <span className="flex items-center gap-1">
      <label
        htmlFor={id}
        className="flex min-h-11 min-w-0 items-center gap-2 text-12 text-secondary has-disabled:text-hint"
      >
        <Checkbox id={id} checked={checked} onChange={onChange} disabled={disabled} />
        <span className="min-w-0">{children}</span>
      </label>
      {onInfo && (
        <IconButton
          icon={Info}
          size="small"
          label={t('kit_explain')}
          onClick={onInfo}
          className="-me-1 text-tertiary"
        />
      )}
    </span>
  );
}
