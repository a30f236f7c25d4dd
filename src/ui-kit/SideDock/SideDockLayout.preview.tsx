/*
 * Shows `SideDockLayout` with the dock on the left and on the right. The side comes from a
 * `SideDockContext` set here, so both can be seen at once, whatever the screen's orientation.
 */
import { ChartCandlestick, House, Wallet } from 'lucide-react';
import { IconCaptionButton } from '../IconCaptionButton/IconCaptionButton';
import { ListRow } from '../ListRow/ListRow';
import type { Preview } from '../preview/Preview';
import { SideDockContext } from './SideDockContext';
import { SideDockLayout } from './SideDockLayout';

const doNothing = () => {};

const dock = (
  <nav className="flex flex-col rounded-full bg-surface p-1">
    <IconCaptionButton icon={House} caption="首页" highlighted onClick={doNothing} />
    <IconCaptionButton icon={ChartCandlestick} caption="行情" onClick={doNothing} />
    <IconCaptionButton icon={Wallet} caption="资产" onClick={doNothing} />
  </nav>
);

/**
 * The fixed height gives the layout a space to fill, and the border shows where that space ends.
 */
const show = (side: 'left' | 'right') => (
  <div className="h-60 border border-line">
    <SideDockContext value={{ side, obstacles: [] }}>
      <SideDockLayout
        page={<ListRow title="A page" value="0.00" onClick={doNothing} />}
        dock={dock}
      />
    </SideDockContext>
  </div>
);

const preview: Preview = { left: show('left'), right: show('right') };

export default preview;
