/*
 * Renders the switch in a list row, alone, with an icon and disabled. The enabled switches share
 * one state, so a tap on one moves them together, while the disabled two have a constant
 * `checked`.
 */
import { ChartCandlestick, Globe } from 'lucide-react';
import { useState } from 'react';
import { Icon } from '../Icon';
import { ListRow } from '../ListRow/ListRow';
import type { Preview } from '../preview/Preview';
import { Switch } from './Switch';

function Switches() {
  // "Off" displays the inverse: tapping it at the start reports true, which sets this to false and
  // unchecks the other two.
  const [on, setOn] = useState(true);
  return (
    <>
      <ListRow
        title="震动反馈"
        description="Vibration feedback"
        className="pe-3"
        action={<Switch label="震动反馈" checked={on} onChange={setOn} />}
      />
      <div className="flex gap-4">
        <Switch label="Off" checked={!on} onChange={(checked) => setOn(!checked)} />
        <Switch
          label="Pro chart"
          checked={on}
          onChange={setOn}
          icon={<Icon icon={on ? Globe : ChartCandlestick} size={14} />}
        />
        <Switch label="Fixed on" checked disabled onChange={setOn} />
        <Switch label="Fixed off" checked={false} disabled onChange={setOn} />
      </div>
    </>
  );
}

const preview: Preview = { 'in a row, alone, with an icon, disabled': Switches };

export default preview;
