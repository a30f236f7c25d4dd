import type { FieldBoxProps } from './FieldBox';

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
