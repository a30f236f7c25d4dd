import { useState } from 'react';
import { PhoneField } from '../PhoneField/PhoneField';
import type { Preview } from '../preview/Preview';
import { EmailField } from './EmailField';

function Email({ error = '' }) {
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

function Phone({ dialCode = '' }) {
  const [value, setValue] = useState('');
  const [code, setCode] = useState(dialCode);
  return (
    <PhoneField
      size="extraLarge"
      placeholder="请输入手机号"
      value={value}
      onChange={setValue}
      dialCode={code}
      onDialCodeClick={() => setCode('+49')}
      minLength={5}
    />
  );
}

const preview: Preview = {
  'an e-mail address': <Email />,
  'with an error': <Email error="该邮箱已注册" />,
  'a phone number': (
    <div className="space-y-3">
      <Phone dialCode="+86" />
      <Phone />
    </div>
  ),
};

export default preview;
