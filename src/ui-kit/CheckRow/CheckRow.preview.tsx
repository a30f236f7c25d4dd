/*
 * Samples of `CheckRow` with plain text, an info icon, links and a disabled box.
 */
import { useState } from 'react';
import { LinkText } from '../LinkText/LinkText';
import type { Preview } from '../preview/Preview';
import { CheckRow } from './CheckRow';

const doNothing = () => {};

/**
 * The first three rows share one state. The second shows its opposite and therefore stores `!now`:
 * ticking it passes `true`, stores `false` and clears the other two. The last row is fixed, as its
 * `checked` never changes.
 */
function Choices() {
  const [checked, setChecked] = useState(true);
  return (
    <>
      <CheckRow checked={checked} onChange={setChecked}>
        只看当前币对
      </CheckRow>
      <CheckRow checked={!checked} onChange={(now) => setChecked(!now)} onInfo={doNothing}>
        Reduce only
      </CheckRow>
      <CheckRow checked={checked} onChange={setChecked}>
        <LinkText
          text="I have read and agree to the Terms of Service and the Privacy Policy of the exchange"
          links={[
            { text: 'Terms of Service', onClick: doNothing },
            { text: 'Privacy Policy', onClick: doNothing },
          ]}
        />
      </CheckRow>
      <CheckRow checked disabled onChange={setChecked}>
        Always on
      </CheckRow>
    </>
  );
}

const preview: Preview = { 'with explanation, with links, disabled': Choices };

export default preview;
