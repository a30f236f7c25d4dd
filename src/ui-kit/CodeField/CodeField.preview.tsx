/*
 * Samples of `CodeField` when empty, half filled, wrong and hidden.
 */
import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { showToast } from '../Toast/showToast';
import { CodeField } from './CodeField';

/**
 * Holds the value, so that the samples can be typed in. `text` is only the start value, and a
 * completed code appears in a toast.
 */
function Example({ text = '', ...props }: { text?: string; hidden?: boolean; error?: string }) {
  const [value, setValue] = useState(text);
  return (
    <CodeField
      label="邮箱验证码 (m***@gmail.com)"
      {...props}
      value={value}
      onChange={setValue}
      onComplete={showToast}
    />
  );
}

const preview: Preview = {
  empty: <Example />,
  'half way': <Example text="482" />,
  'a wrong code': <Example text="482913" error="验证码错误" />,
  hidden: <Example text="4829" hidden />,
};

export default preview;
