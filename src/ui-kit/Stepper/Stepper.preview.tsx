/*
 * Keeps a number that starts at its lower limit of 1, where `onMinus` is undefined and the minus
 * button stays disabled until plus is pressed.
 */
import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { Stepper } from './Stepper';

function Leverage() {
  const [value, setValue] = useState(1);
  return (
    <div className="flex items-center gap-4">
      <Stepper
        onMinus={value > 1 ? () => setValue(value - 1) : undefined}
        onPlus={() => setValue(value + 1)}
      />
      {value}X
    </div>
  );
}

const preview: Preview = { 'at its lower end': Leverage };

export default preview;
