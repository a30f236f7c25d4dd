import type { KeyboardEvent, MouseEvent, ReactNode, Ref } from 'react';
import { type FieldControlProps, FieldFrame, type FieldFrameProps } from './FieldFrame';
import { isComposing } from './isComposing';

export interface FieldBoxProps extends FieldFrameProps {
  size?: BoxLook['size'];
  /** The label stands in the empty field and moves up when it is filled, where room is short. */
  labelInside?: boolean | undefined;
  /** In the box, before the text. */
  leading?: ReactNode;
  /** In the box, after the text. */
  trailing?: ReactNode;
}

interface Props extends FieldBoxProps {
  boxRef?: Ref<HTMLDivElement>;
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

/** Outside a form the enter key has nothing to send: it puts the keyboard away. */
function closeKeyboard(event: KeyboardEvent) {
  const { key, target, defaultPrevented } = event;
  if (key !== 'Enter' || isComposing(event) || defaultPrevented) return;
  if (target instanceof HTMLInputElement && !target.form) target.blur();
}

/** The frame of everything that is typed into a box. */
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
        // biome-ignore lint/a11y/noStaticElementInteractions: it only makes the field easier to hit
        <div
          ref={boxRef}
          onMouseDown={focusInput}
          onKeyDown={closeKeyboard}
          className={boxLook({ size, disabled, error: frame.error })}
        >
          {leading}
          <div className="relative flex min-w-0 flex-1 items-center self-stretch">
            {/* The label knows by its placeholder that a field is empty. */}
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

export interface BoxLook {
  size?: keyof typeof SIZES | undefined;
  error?: string | undefined;
  disabled?: boolean | undefined;
}

/** The box that every typed or chosen text stands in. */
export function boxLook({ size = 'large', error, disabled = false }: BoxLook) {
  const border = error
    ? 'border-danger'
    : 'border-transparent has-[:is(input,textarea):focus]:border-accent';
  return `field-box flex items-center gap-2 rounded-[10px] border bg-fill px-3 transition-colors duration-150 ${SIZES[size]} ${border} ${disabled ? 'text-secondary opacity-60' : ''}`;
}

/** Parts what the box around a field takes from what the input in it takes. */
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
