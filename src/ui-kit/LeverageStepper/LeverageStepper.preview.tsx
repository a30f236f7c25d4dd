import { useState } from 'react';
import { PercentStepSlider } from '../PercentStepSlider/PercentStepSlider';
import type { Preview } from '../preview/Preview';
import { LeverageStepper } from './LeverageStepper';

function WithSlider() {
  const [leverage, setLeverage] = useState(20);
  const shared = { value: leverage, onChange: setLeverage, min: 1, max: 125 };
  return (
    <div className="space-y-3">
      <LeverageStepper label="Long leverage" className="text-rise" {...shared} />
      <PercentStepSlider
        label="Long leverage"
        unit="X"
        colour="rise"
        marks={[25, 50, 75, 100, 125]}
        markLabels
        {...shared}
      />
    </div>
  );
}

const preview: Preview = {
  'with a slider': WithSlider,
  'at its only value': (
    <LeverageStepper label="Leverage" value={1} min={1} max={1} onChange={() => {}} />
  ),
};

export default preview;
