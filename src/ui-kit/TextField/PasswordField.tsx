import { Eye, EyeOff } from 'lucide-react';
import { useState } from 'react';
import { useText } from '@/texts';
import { IconButton } from '../IconButton/IconButton';
import { TextField, type TextFieldProps } from './TextField';

/** Pass `autoComplete`: "current-password" to sign in, "new-password" to choose one. */
export function PasswordField(props: Omit<TextFieldProps, 'type'>) {
  const t = useText();
  const [shown, setShown] = useState(false);
  return (
    <TextField
      dir="ltr"
      {...props}
      type={shown ? 'text' : 'password'}
      trailing={
        <>
          {!props.disabled && (
            <IconButton
              icon={shown ? Eye : EyeOff}
              size="small"
              label={t(shown ? 'kit_hidePassword' : 'kit_showPassword')}
              // The field keeps the focus, and with it the keyboard stays open.
              onMouseDown={(event) => event.preventDefault()}
              onClick={() => setShown(!shown)}
              className="-me-1 text-tertiary"
            />
          )}
          {props.trailing}
        </>
      }
    />
  );
}
