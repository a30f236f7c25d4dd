import { Eye, EyeOff } from 'lucide-react';
import { useState } from 'react';
import { useText } from '@/texts';
import { IconButton } from '../IconButton/IconButton';
import { TextField, type TextFieldProps } from './TextField';

/**
 * Set `autoComplete` to "current-password" for signing in, and to "new-password" for a new
 * password.
 */
export function PasswordField(props: Omit<TextFieldProps, 'type'>) {
  const t = useText();
  const [isVisible, setVisible] = useState(false);
  return (
    <TextField
      dir="ltr"
      {...props}
      type={isVisible ? 'text' : 'password'}
      trailing={
        <>
          {!props.disabled && (
            <IconButton
              icon={isVisible ? Eye : EyeOff}
              size="small"
              label={t(isVisible ? 'kit_hidePassword' : 'kit_showPassword')}
              // Keeps the focus in the field, so that the keyboard stays open.
              onMouseDown={(event) => event.preventDefault()}
              onClick={() => setVisible(!isVisible)}
              className="-me-1 text-tertiary"
            />
          )}
          {props.trailing}
        </>
      }
    />
  );
}
