import { useState } from 'react';
import { FieldFrame, type FieldFrameProps } from '../Field/FieldFrame';
import { SelectButton, type SelectLook } from './SelectButton';

interface SelectFieldProps extends FieldFrameProps, SelectLook {
  'aria-label'?: string;
  /** Opens the choice and ends when that is closed: `() => chooseOption({ … })`. */
  onOpen: () => Promise<unknown>;
}

/** Looks like a field; a tap opens a sheet to choose from. */
export function SelectField({
  label,
  actions,
  error,
  note,
  className,
  onOpen,
  ...look
}: SelectFieldProps) {
  const [open, setOpen] = useState(false);
  const choose = () => {
    setOpen(true);
    void onOpen().finally(() => setOpen(false));
  };
  return (
    <FieldFrame label={label} actions={actions} error={error} note={note} className={className}>
      {(control) => (
        <SelectButton
          {...look}
          {...control}
          error={error}
          aria-haspopup="dialog"
          aria-expanded={open}
          onClick={choose}
        />
      )}
    </FieldFrame>
  );
}
