import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { showToast } from '../Toast/showToast';
import { CodeField } from './CodeField';

function Shown({ text = '', ...props }: { text?: string; hidden?: boolean; error?: string }) {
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
  empty: <Shown />,
  'half way': <Shown text="482" />,
  'a wrong code': <Shown text="482913" error="验证码错误" />,
  hidden: <Shown text="4829" hidden />,
};

export default preview;
