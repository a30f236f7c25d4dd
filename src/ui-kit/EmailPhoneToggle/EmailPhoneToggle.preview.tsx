import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { EmailPhoneToggle } from './EmailPhoneToggle';

function Example() {
  const [email, setEmail] = useState(true);
  return (
    <div className="flex gap-4">
      <EmailPhoneToggle emailSelected={email} onChange={setEmail} />
      <EmailPhoneToggle emailSelected={!email} onChange={(now) => setEmail(!now)} />
    </div>
  );
}

const preview: Preview = { 'email, phone': Example };

export default preview;
