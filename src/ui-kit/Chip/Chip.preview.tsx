/*
 * Samples of `Chip` in its two roles: options, which pass `selected`, and actions, which omit it.
 */
import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { Chip } from './Chip';

const ranges = ['7天', '1 Month', '3 Months'];

/**
 * Passes `false`, not `undefined`, to the unselected chips, since `undefined` would turn them into
 * actions.
 */
function Ranges() {
  const [selected, setSelected] = useState(ranges[0]);
  return (
    <div className="flex gap-2">
      {ranges.map((range) => (
        <Chip
          key={range}
          label={range}
          selected={range === selected}
          onClick={() => setSelected(range)}
        />
      ))}
    </div>
  );
}

const preview: Preview = {
  'one of several': Ranges,
  actions: (
    <div className="flex gap-2">
      <Chip label="25%" onClick={() => {}} />
      <Chip label="全部" onClick={() => {}} />
    </div>
  ),
};

export default preview;
