import type { MouseEvent, ReactNode } from 'react';
import { type FieldControlProps, FieldFrame, type FieldFrameProps } from './FieldFrame';

const SIZES = {
  extraLarge: 'min-h-12',
  large: 'min-h-11',
  medium: 'min-h-10',
  small: 'min-h-9',
};

export interface FieldBoxProps extends FieldFrameProps {
  size?: keyof typeof SIZES | undefined;
  /** The label stands in the empty field and moves up when it is filled, where room is short. */
  labelInside?: boolean | undefined;
  /** In the box, before the text. */
  leading?: ReactNode;
  /** In the box, after the text. */
  trailing?: ReactNode;
}

interface Props extends FieldBoxProps {
  disabled?: boolean | undefined;
  counter?: { length: number; limit: number } | undefined;
  children: (control: FieldControlProps) => ReactNode;
}

/** The whole box takes the tap, not only the line of text in it. */
function focusInput(event: MouseEvent<HTMLDivElement>) {
  const target = event.target as HTMLElement;
  if (target.closest('input, textarea, button')) return;
  event.preventDefault();
  event.currentTarget.querySelector<HTMLElement>('input, textarea')?.focus();
}

/** The box that every typed or chosen text stands in. */
export function FieldBox({
  size = 'large',
  label,
  labelInside = false,
  leading,
  trailing,
  disabled = false,
  children,
  ...frame
}: Props) {
  const border = frame.error ? 'border-danger' : 'border-transparent focus-within:border-accent';
  return (
    <FieldFrame {...frame} label={labelInside ? undefined : label}>
      {(control) => (
        // biome-ignore lint/a11y/noStaticElementInteractions: it only makes the field easier to hit
        <div
          onMouseDown={focusInput}
          className={`field-box flex items-center gap-2 rounded-[10px] border bg-fill px-3 transition-colors duration-150 ${SIZES[size]} ${border} ${disabled ? 'text-secondary opacity-60' : ''}`}
        >
          {leading}
          <div className="relative flex min-w-0 flex-1 items-center self-stretch">
            {children(control)}
            {labelInside && (
              <label htmlFor={control.id} className="field-label-inside">
                {label}
              </label>
            )}
          </div>
          {trailing}
        </div>
      )}
    </FieldFrame>
  );
}
