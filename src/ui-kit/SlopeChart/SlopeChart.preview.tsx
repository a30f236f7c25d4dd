/*
 * Joins the chart to a row of chips through one selected index: a tap on a chip sets it, and the
 * dot moves to that step.
 */
import { useState } from 'react';
import { Chip } from '../Chip/Chip';
import type { Preview } from '../preview/Preview';
import { SlopeChart } from './SlopeChart';

const periods = ['7D', '30D', '90D', '180D', '365D'];

function Periods() {
  // Index 2 is the third of five steps, so the dot starts at 3/5 = 60% of the width.
  const [selected, setSelected] = useState(2);
  return (
    <>
      <SlopeChart count={periods.length} selected={selected} />
      <div className="mt-2 flex justify-around">
        {periods.map((name, index) => (
          <Chip
            key={name}
            label={name}
            selected={index === selected}
            onClick={() => setSelected(index)}
          />
        ))}
      </div>
    </>
  );
}

const preview: Preview = { 'one of five steps': Periods };

export default preview;
