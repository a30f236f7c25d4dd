/*
 * Shows the email field empty and with an error.
 */
import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { EmailField } from './EmailField';

function Email({ error = '' }) {
  // The field displays only the `value` it is given, so typing needs this state.
  const [value, setValue] = useState('');
  return (
    <EmailField
      size="extraLarge"
      placeholder="请输入邮箱"
      value={value}
      onChange={setValue}
      error={error}
    />
  );
}

const preview: Preview = {
  empty: <Email />,
  'with an error': <Email error="该邮箱已注册" />,
};

export default preview;
