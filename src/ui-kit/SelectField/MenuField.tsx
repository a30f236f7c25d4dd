import { FieldFrame, type FieldFrameProps } from '../Field/FieldFrame';
import { type MenuEntry, PopupMenu } from '../PopupMenu/PopupMenu';
import { SelectButton, type SelectLook } from './SelectButton';

interface MenuFieldProps extends FieldFrameProps, SelectLook {
  entries: readonly MenuEntry[];
}

/** Looks like a field; a tap opens a few entries right below it. */
export function MenuField({
  label,
  actions,
  error,
  note,
  className,
  entries,
  ...look
}: MenuFieldProps) {
  return (
    <FieldFrame {...{ label, actions, error, note, className }}>
      {(control) => (
        <PopupMenu
          fitTrigger
          entries={entries}
          trigger={<SelectButton {...look} {...control} error={error} />}
        />
      )}
    </FieldFrame>
  );
}
