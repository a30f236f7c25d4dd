import type { ReactNode } from 'react';

interface SwitchProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /** Names it, where no `<label>` stands around it. */
  label?: string;
  id?: string;
  disabled?: boolean | undefined;
  /** On the thumb, 14 pixels large. */
  icon?: ReactNode;
}

/** It moves when its owner passes the new value, not before. */
export function Switch({ checked, onChange, label, id, disabled, icon }: SwitchProps) {
  return (
    <span className="relative inline-flex shrink-0 has-disabled:opacity-50">
      <input
        id={id}
        type="checkbox"
        // biome-ignore lint/a11y/useAriaPropsForRole: a checkbox says itself whether it is checked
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
