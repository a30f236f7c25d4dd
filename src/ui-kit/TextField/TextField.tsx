import { type ComponentProps, useState } from 'react';
import { withPlainDigits } from '@/lib/numbers';
import { useText } from '@/texts';
import { ClearButton } from '../Field/ClearButton';
import { FieldBox, type FieldBoxProps, splitFieldProps } from '../Field/FieldBox';
import { whenTyped } from '../Field/whenTyped';
import { writeInput } from '../Field/writeInput';

/** Besides its look, a field takes the attributes of the browser's own input. */
export type NativeInputProps = Omit<
  ComponentProps<'input'>,
  'id' | 'value' | 'defaultValue' | 'onChange' | 'size' | 'className' | 'children'
>;

export interface TextFieldProps extends FieldBoxProps, NativeInputProps {
  value: string;
  onChange: (value: string) => void;
  /** One character that may be typed, such as /\d/; others are dropped, also from pasted texts. */
  allowed?: RegExp | undefined;
  /** A shorter text is an error, from the first time on that the field is left. */
  minLength?: number | undefined;
  minLengthError?: string | undefined;
  /**
   * Shows how much of `maxLength` is used. With "open" more can be typed, for the form to refuse, and
   * blanks around the text don't count.
   */
  counter?: boolean | 'open' | undefined;
}

/** Only what is left counts towards the limit. As in other fields what has just come is cut, not what was there. */
function dropOthers(input: HTMLInputElement, allowed: RegExp, most = Number.POSITIVE_INFINITY) {
  const keep = (text: string) =>
    Array.from(withPlainDigits(text))
      .filter((character) => allowed.test(character))
      .join('');
  const place = input.selectionStart ?? input.value.length;
  const after = keep(input.value.slice(place));
  const before = keep(input.value.slice(0, place)).slice(0, Math.max(most - after.length, 0));
  const caret = before.length;
  writeInput(input, { text: before + after, start: caret, end: caret });
}

/** One line of text. */
export function TextField(props: TextFieldProps) {
  const [box, field] = splitFieldProps(props);
  const { value, onChange, allowed, minLength = 0, minLengthError, counter, ...input } = field;
  const { disabled, maxLength } = input;
  const isOpen = counter === 'open';
  const limit = isOpen ? undefined : maxLength;
  const { length } = isOpen ? value.trim() : value;
  const t = useText();
  const [left, setLeft] = useState(false);
  const isShort = left && value.length < minLength;
  const shortError = minLengthError ?? t('kit_minimumLength', { count: minLength });

  const take = (element: HTMLInputElement, isComposing: boolean) => {
    if (allowed && !isComposing) dropOthers(element, allowed, limit);
    onChange(element.value);
  };

  return (
    <FieldBox
      {...box}
      disabled={disabled}
      error={box.error || (isShort ? shortError : undefined)}
      counter={counter && maxLength ? { length, limit: maxLength } : undefined}
      trailing={
        <>
          {value && !disabled && (
            <ClearButton always={input.type === 'search'} onClear={() => onChange('')} />
          )}
          {box.trailing}
        </>
      }
    >
      {(control) => (
        <input
          autoComplete="off"
          autoCapitalize="none"
          spellCheck={false}
          enterKeyHint="done"
          {...input}
          {...control}
          maxLength={allowed ? undefined : limit}
          value={value}
          {...whenTyped(take)}
          onBlur={(event) => {
            setLeft(true);
            input.onBlur?.(event);
          }}
          className="field-input h-full"
        />
      )}
    </FieldBox>
  );
}
