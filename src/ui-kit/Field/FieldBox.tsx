import type { KeyboardEvent, MouseEvent, ReactNode, Ref } from 'react';
import { type FieldControlProps, FieldFrame, type FieldFrameProps } from './FieldFrame';
import { isComposing } from './isComposing';

export interface FieldBoxProps extends FieldFrameProps {
  size?: FieldBoxState['size'];
  /**
   * Whether the label is displayed inside the empty field, and moves up when the field is filled.
   * Saves space.
   */
  labelInside?: boolean | undefined;
  /** Shown inside the box, before the text. */
  leading?: ReactNode;
  /** Shown inside the box, after the text. */
  trailing?: ReactNode;
}

interface Props extends FieldBoxProps {
  boxRef?: Ref<HTMLDivElement>;
  disabled?: boolean | undefined;
  counter?: { length: number; limit: number } | undefined;
  children: (control: FieldControlProps) => ReactNode;
}

/** Focuses the input on a tap anywhere in the box. */
function focusInput(event: MouseEvent<HTMLDivElement>) {
  const target = event.target as HTMLElement;
  if (target.closest('input, textarea, button')) return;
  event.preventDefault();
  event.currentTarget.querySelector<HTMLElement>('input, textarea')?.focus();
}

/** Closes the keyboard on Enter if there is no form to submit. */
function closeKeyboard(event: KeyboardEvent) {
  const { key, target, defaultPrevented } = event;
  if (key !== 'Enter' || isComposing(event) || defaultPrevented) return;
  if (target instanceof HTMLInputElement && !target.form) target.blur();
}

/** Box around the input of every text field, with the label and messages of `FieldFrame`. */
export function FieldBox({
  size,
  label,
  labelInside = false,
  leading,
  trailing,
  boxRef,
  disabled,
  children,
  ...frame
}: Props) {
  return (
    <FieldFrame {...frame} label={labelInside ? undefined : label}>
      {(control) => (
        // biome-ignore lint/a11y/noStaticElementInteractions: only makes the field easier to hit
        <div
          ref={boxRef}
          onMouseDown={focusInput}
          onKeyDown={closeKeyboard}
          className={fieldBoxClasses({ size, disabled, error: frame.error })}
        >
          {leading}
          <div className="relative flex min-w-0 flex-1 items-center self-stretch">
            {/* CSS recognises an empty field by its visible placeholder, so there must be one. */}
            {children(labelInside ? { ...control, placeholder: ' ' } : control)}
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

const SIZES = {
  extraLarge: 'min-h-12',
  large: 'min-h-11',
  medium: 'min-h-10',
  small: 'min-h-9',
};

export interface FieldBoxState {
  size?: keyof typeof SIZES | undefined;
  error?: string | undefined;
  disabled?: boolean | undefined;
}

/** Returns the classes for the box around a typed or selected text. */
export function fieldBoxClasses({ size = 'large', error, disabled = false }: FieldBoxState) {
  const border = error
    ? 'border-danger'
    : 'border-transparent has-[:is(input,textarea):focus]:border-accent';
  return `field-box flex items-center gap-2 rounded-[10px] border bg-fill px-3 transition-colors duration-150 ${SIZES[size]} ${border} ${disabled ? 'text-secondary opacity-60' : ''}`;
}

/** Separates the props of the box from those of the input in it. */
export function splitFieldProps<T extends FieldBoxProps>({
  size,
  label,
  labelInside,
  actions,
  leading,
  trailing,
  error,
  note,
  className,
  ...input
}: T) {
  const box = { size, label, labelInside, actions, leading, trailing, error, note, className };
  return [box, input] as const;
}
