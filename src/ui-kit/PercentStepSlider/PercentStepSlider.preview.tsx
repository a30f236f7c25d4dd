import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { PercentStepSlider } from './PercentStepSlider';

function Sliders() {
  const [share, setShare] = useState(35);
  const [leverage, setLeverage] = useState(75);
  const [risk, setRisk] = useState(60);
  return (
    <div className="space-y-4">
      <PercentStepSlider label="比例" value={share} onChange={setShare} />
      <PercentStepSlider label="比例" value={share} onChange={setShare} markLabels />
      <PercentStepSlider
        label="Long leverage"
        value={leverage}
        onChange={setLeverage}
        min={1}
        max={125}
        marks={[25, 50, 75, 100, 125]}
        unit="X"
        colour="rise"
        markLabels
      />
      <PercentStepSlider
        label="Short leverage"
        value={3}
        onChange={() => {}}
        min={1}
        max={5}
        marks={[2, 3, 4, 5]}
        unit="X"
        colour="fall"
        markLabels
      />
      <PercentStepSlider
        label="Risk"
        value={risk}
        onChange={setRisk}
        max={200}
        format={(value) => `${(1 + value / 100).toFixed(2)}%`}
        markLabels
      />
      <PercentStepSlider label="Off" value={50} onChange={setShare} disabled />
      <div dir="rtl">
        <PercentStepSlider label="RTL" value={share} onChange={setShare} markLabels />
      </div>
    </div>
  );
}

const preview: Preview = {
  'share, with labels, leverage, few steps, own texts, disabled, right to left': Sliders,
};

export default preview;
