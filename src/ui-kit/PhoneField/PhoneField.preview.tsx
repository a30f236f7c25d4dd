import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { PhoneField } from './PhoneField';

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
  'with its dial code': <Phone dialCode="+86" />,
  'no country yet': <Phone />,
};

export default preview;
