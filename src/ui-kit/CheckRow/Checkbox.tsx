/*
 * Draws a checkbox as a native input without its default look, with a tick laid over it that CSS
 * shows while the input is checked. The tick ignores the pointer, so taps reach the input.
 */
import { Check } from 'lucide-react';
import { Icon } from '../Icon';

interface CheckboxProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  disabled?: boolean | undefined;
  /** Name for screen readers. Not needed in a `CheckRow`, whose text names the checkbox. */
  label?: string;
  id?: string;
}

/**
 * With a `label` the box stands alone and gets the `touch-target` class; in a row, the surrounding
 * label takes the taps.
 */
export function Checkbox({ checked, onChange, disabled, label, id }: CheckboxProps) {
  return (
    <span className="relative grid shrink-0 place-items-center">
      <input
        id={id}
        type="checkbox"
        aria-label={label}
        checked={checked}
        disabled={disabled}
        onChange={(event) => onChange(event.target.checked)}
        className={`peer relative size-4 appearance-none rounded border border-n300 outline-offset-2 transition-colors checked:border-accent checked:bg-accent disabled:opacity-50 ${label ? 'touch-target' : ''}`}
      />
      <Icon
        icon={Check}
        size={12}
        className="pointer-events-none absolute text-on-strong opacity-0 transition-opacity peer-checked:opacity-100"
      />
    </span>
  );
}
