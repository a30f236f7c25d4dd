import type { KeyboardEvent, MouseEvent, ReactNode, Ref } from 'react';
import { type BoxLook, boxLook } from './boxLook';
import { type FieldControlProps, FieldFrame, type FieldFrameProps } from './FieldFrame';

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
function closeKeyboard({ key, nativeEvent, target, defaultPrevented }: KeyboardEvent) {
  if (key !== 'Enter' || nativeEvent.isComposing || defaultPrevented) return;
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
