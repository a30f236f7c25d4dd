import { useState } from 'react';
import { digitsIn } from '@/lib/numbers';
import { correctedInputHandlers } from '../Field/correctedInputHandlers';
import { FieldFrame, type FieldFrameProps } from '../Field/FieldFrame';

interface CodeFieldProps extends FieldFrameProps {
  value: string;
  onChange: (value: string) => void;
  /** Called with the code when its last digit is typed or pasted. */
  onComplete?: ((code: string) => void) | undefined;
  length?: number;
  /** Whether to show dots instead of the digits. */
  hidden?: boolean;
  disabled?: boolean;
  autoFocus?: boolean;
  'aria-label'?: string;
}

/**
 * Moves the caret to the end, so that the next digit is always appended, wherever the user has
 * tapped.
 */
function moveCaretToEnd({ currentTarget: input }: { currentTarget: HTMLInputElement }) {
  const end = input.value.length;
  const isCaret = input.selectionStart === input.selectionEnd;
  if (isCaret && input.selectionEnd !== end) input.setSelectionRange(end, end);
}

/**
 * Field for a one-time code, with a cell for each digit. A single invisible input covers all cells:
 * with one input per cell, the delete key fails on many keyboards, and the code from a text message
 * can't be filled in automatically.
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
  const [composedText, setComposedText] = useState('');
  const isWrong = Boolean(frame.error) && value.length === length;
  const handleInput = ({ value: text }: HTMLInputElement, isComposing: boolean) => {
    setComposedText(isComposing ? text : '');
    const typed = digitsIn(text);
    // Digits after a wrong code start a new one.
    const startsNewCode = isWrong && typed.startsWith(value);
    const digits = startsNewCode && typed !== value ? typed.slice(length) : typed;
    // Ignores a pasted number that is too long. Its first digits would be submitted as a wrong
    // code.
    if (digits.length > length || digits === value) return;
    onChange(digits);
    if (digits.length === length) onComplete?.(digits);
  };
  const activeIndex = Math.min(value.length, length - 1);
  const displayedText = hidden ? '•'.repeat(value.length) : value;
  const cells = Array.from({ length }, (_, index) => ({ index, digit: displayedText[index] }));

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
              className={`flex h-12 max-w-13 flex-1 items-center justify-center rounded-[10px] border bg-fill font-medium text-20 tabular-nums transition-colors duration-150 ${frame.error ? 'border-danger' : 'border-transparent'} ${index === activeIndex ? 'group-focus-within:border-accent' : ''}`}
            >
              {digit ?? (index === activeIndex && <span className="code-caret" />)}
            </span>
          ))}
          <input
            {...control}
            aria-label={name}
            // biome-ignore lint/a11y/noAutofocus: for sheets that contain only the code field
            autoFocus={autoFocus}
            disabled={disabled}
            type={hidden ? 'password' : 'text'}
            inputMode="numeric"
            autoComplete="one-time-code"
            value={digitsIn(composedText) === value ? composedText : value}
            {...correctedInputHandlers(handleInput)}
            // Clears a wrong code before the input method starts. Changing the text while it is
            // composing would disrupt it.
            onCompositionStart={() => isWrong && onChange('')}
            onSelect={moveCaretToEnd}
            className="absolute inset-0 w-full text-16 opacity-0"
          />
        </div>
      )}
    </FieldFrame>
  );
}
