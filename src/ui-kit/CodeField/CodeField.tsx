import { useState } from 'react';
import { digitsIn } from '@/lib/numbers';
import { FieldFrame, type FieldFrameProps } from '../Field/FieldFrame';
import { whenTyped } from '../Field/whenTyped';

interface CodeFieldProps extends FieldFrameProps {
  value: string;
  onChange: (value: string) => void;
  /** Called with the code when its last digit is typed or pasted. */
  onComplete?: ((code: string) => void) | undefined;
  length?: number;
  /** Dots in place of the digits. */
  hidden?: boolean;
  disabled?: boolean;
  autoFocus?: boolean;
  'aria-label'?: string;
}

/** The next digit always comes last, wherever the row was tapped. */
function moveCaretToEnd({ currentTarget: input }: { currentTarget: HTMLInputElement }) {
  const end = input.value.length;
  const isCaret = input.selectionStart === input.selectionEnd;
  if (isCaret && input.selectionEnd !== end) input.setSelectionRange(end, end);
}

/**
 * A one-time code, a cell for each digit. One unseen input lies over the cells: with an input in
 * each, many keyboards lose the delete key, and the code from a message can't be filled in.
 */
export function CodeField({
  value,
  onChange,
  onComplete,
  length = 6,
  hidden = false,
  disabled = false,
  autoFocus = false,
  'aria-label': name,
  ...frame
}: CodeFieldProps) {
  const [composed, setComposed] = useState('');
  const isWrong = Boolean(frame.error) && value.length === length;
  const change = ({ value: text }: HTMLInputElement, isComposing: boolean) => {
    setComposed(isComposing ? text : '');
    const typed = digitsIn(text);
    // What comes after a wrong code is the next one.
    const isNext = isWrong && typed.startsWith(value);
    const digits = isNext && typed !== value ? typed.slice(length) : typed;
    // Pasted in full, a longer number is no code: its first digits would be a wrong one.
    if (digits.length > length || digits === value) return;
    onChange(digits);
    if (digits.length === length) onComplete?.(digits);
  };
  const active = Math.min(value.length, length - 1);
  const shown = hidden ? '•'.repeat(value.length) : value;
  const cells = Array.from({ length }, (_, index) => ({ index, digit: shown[index] }));

  return (
    <FieldFrame {...frame}>
      {(control) => (
        <div
          dir="ltr"
          className={`group relative flex max-w-90 justify-between gap-2 ${disabled ? 'opacity-60' : ''}`}
        >
          {cells.map(({ index, digit }) => (
            <span
              key={index}
              className={`flex h-12 max-w-13 flex-1 items-center justify-center rounded-[10px] border bg-fill font-medium text-20 tabular-nums transition-colors duration-150 ${frame.error ? 'border-danger' : 'border-transparent'} ${index === active ? 'group-focus-within:border-accent' : ''}`}
            >
              {digit ?? (index === active && <span className="code-caret" />)}
            </span>
          ))}
          <input
            {...control}
            aria-label={name}
            // biome-ignore lint/a11y/noAutofocus: for a sheet that asks for nothing but the code
            autoFocus={autoFocus}
            disabled={disabled}
            type={hidden ? 'password' : 'text'}
            inputMode="numeric"
            autoComplete="one-time-code"
            value={digitsIn(composed) === value ? composed : value}
            {...whenTyped(change)}
            // Taken away later, it would be gone from under the hands of the input method.
            onCompositionStart={() => isWrong && onChange('')}
            onSelect={moveCaretToEnd}
            className="absolute inset-0 w-full text-16 opacity-0"
          />
        </div>
      )}
    </FieldFrame>
  );
}
