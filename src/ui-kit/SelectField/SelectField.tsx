import { useState } from 'react';
import { FieldFrame, type FieldFrameProps } from '../Field/FieldFrame';
import { SelectButton, type SharedSelectProps } from './SelectButton';

interface SelectFieldProps extends FieldFrameProps, SharedSelectProps {
  'aria-label'?: string;
  /** Opens a sheet and resolves when it is closed, such as `() => chooseOption({ … })`. */
  onOpen: () => Promise<unknown>;
}

/** Field that opens a sheet to select a value. */
export function SelectField({
  label,
  actions,
  error,
  note,
  className,
  onOpen,
  ...buttonProps
}: SelectFieldProps) {
  const [open, setOpen] = useState(false);
  const openSheet = () => {
    setOpen(true);
    void onOpen().finally(() => setOpen(false));
  };
  return (
    <FieldFrame label={label} actions={actions} error={error} note={note} className={className}>
      {(control) => (
        <SelectButton
          {...buttonProps}
          {...control}
          error={error}
          aria-haspopup="dialog"
          aria-expanded={open}
          onClick={openSheet}
        />
      )}
    </FieldFrame>
  );
}
