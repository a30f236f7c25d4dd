import type { ReactNode } from 'react';

interface SwitchProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /** Name for screen readers. Not needed inside a `<label>`. */
  label?: string;
  id?: string;
  disabled?: boolean | undefined;
  /** Displayed on the thumb. Must be 14 pixels large. */
  icon?: ReactNode;
}

/** Moves only when `checked` changes, not when the user taps it. */
export function Switch({ checked, onChange, label, id, disabled, icon }: SwitchProps) {
  return (
    <span className="relative inline-flex shrink-0 has-disabled:opacity-50">
      <input
        id={id}
        type="checkbox"
        // biome-ignore lint/a11y/useAriaPropsForRole: a checkbox reports its state itself
        role="switch"
        aria-label={label}
        checked={checked}
        disabled={disabled}
        onChange={(event) => onChange(event.target.checked)}
        className="touch-target peer relative h-6 w-10 appearance-none rounded-full bg-fill-strong outline-offset-2 transition-colors duration-200 checked:bg-accent"
      />
      <span className="pointer-events-none absolute start-0.5 top-0.5 grid size-5 place-items-center rounded-full bg-white text-black shadow-sm transition-transform duration-200 peer-checked:translate-x-4 rtl:peer-checked:-translate-x-4">
        {icon}
      </span>
    </span>
  );
}
