import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { AccountTypeToggle } from './AccountTypeToggle';

function Shown() {
  const [email, setEmail] = useState(true);
  return (
    <div className="flex gap-4">
      <AccountTypeToggle emailSelected={email} onChange={setEmail} />
      <AccountTypeToggle emailSelected={!email} onChange={(now) => setEmail(!now)} />
    </div>
  );
}

const preview: Preview = { 'e-mail, phone': Shown };

export default preview;
