/*
 * Puts a growing `textarea` into the shared `FieldBox`. The props are split between the two, and
 * the wrapper around the `textarea` carries a copy of the text and the limits for the height.
 */
import type { ComponentProps } from 'react';
import { FieldBox, type FieldBoxProps, splitFieldProps } from '../Field/FieldBox';

type NativeProps = Omit<
  ComponentProps<'textarea'>,
  'id' | 'value' | 'defaultValue' | 'onChange' | 'className' | 'children' | 'rows'
>;

interface TextAreaProps extends Omit<FieldBoxProps, 'labelInside'>, NativeProps {
  value: string;
  onChange: (value: string) => void;
  /** The field grows with its text, from `minLines` to `maxLines`. Longer text scrolls. */
  minLines?: number;
  /**
   * Equal to `minLines` by default, so the field only grows if this is set to more.
   */
  maxLines?: number;
}

/**
 * The `em` makes the height follow the font size of the wrapper.
 */
const heightOf = (lines: number) => `calc(${lines}em * var(--text-16--line-height))`;

/** Text field with several lines. Displays a character counter if `maxLength` is set. */
export function TextArea({ minLines = 3, maxLines = minLines, ...props }: TextAreaProps) {
  const [box, { value, onChange, ...input }] = splitFieldProps(props);
  // Only read here, not removed: the `textarea` still gets it and limits typing itself. Without
  // it, or with 0, there is no counter.
  const { maxLength } = input;
  return (
    <FieldBox
      {...box}
      disabled={input.disabled}
      counter={maxLength ? { length: value.length, limit: maxLength } : undefined}
    >
      {(control) => (
        <div
          className="text-area"
          data-text={value}
          style={{ minHeight: heightOf(minLines), maxHeight: heightOf(maxLines) }}
        >
          <textarea
            rows={1}
            {...input}
            {...control}
            value={value}
            onChange={({ currentTarget }) => onChange(currentTarget.value)}
            className="field-input"
          />
        </div>
      )}
    </FieldBox>
  );
}
