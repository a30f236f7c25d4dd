/*
 * Shows tab bars in several kinds and sizes, plus two layouts with pages, as a default export that
 * maps a caption to an element. `Row` and `Pages` each keep the selected tab in their own state,
 * so switching one sample leaves the others alone.
 */
import { History } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '../IconButton/IconButton';
import { ListRow } from '../ListRow/ListRow';
import type { Preview } from '../preview/Preview';
import { TabBar } from './TabBar';
import { TabPages } from './TabPages';
import { TabRow } from './TabRow';
import { Tabs } from './Tabs';

const markets = ['自选', 'Spot', '合约', 'TradFi', 'New coins', '涨幅榜', 'Layer 1', 'Meme'].map(
  (label) => ({ value: label, label }),
);
const orders = [
  { value: 'open', label: '当前委托(3)' },
  { value: 'history', label: 'Order history', badge: true },
  { value: 'fills', label: '历史成交' },
];

function Row({
  tabs = markets,
  ...rowProps
}: Omit<Parameters<typeof TabRow>[0], 'value' | 'onChange' | 'tabs'> & { tabs?: typeof markets }) {
  // Starts on the second tab: 'Spot' for `markets`, and 'history', the one with the dot, for
  // `orders`.
  const [tab, setTab] = useState(tabs[1]?.value ?? '');
  return (
    <div className="-mx-4">
      <TabRow tabs={tabs} value={tab} onChange={setTab} {...rowProps} />
    </div>
  );
}

const history = <IconButton icon={History} label="History" className="me-3" onClick={() => {}} />;

/**
 * `scrolls` decides what moves vertically. If true, each page fills the height it gets and scrolls
 * by itself. If false, the pages grow with their rows and the box around them scrolls, which is
 * when the sticky bar matters.
 */
function Pages({ scrolls }: { scrolls: boolean }) {
  const [tab, setTab] = useState('open');
  // The titles, such as "open 1", double as keys, so they must stay unique within a page. The
  // pages get 30 or 12 rows, so their heights differ.
  const rows = (page: string, count: number) =>
    Array.from({ length: count }, (_, row) => `${page} ${row + 1}`).map((title) => (
      <ListRow key={title} title={title} value="0.00" />
    ));
  return (
    <Tabs tabs={orders} value={tab} onChange={setTab}>
      <div className="sticky top-0 z-1 bg-page">
        <TabBar trailing={history} />
      </div>
      <TabPages>
        {(page) => (
          <div className={scrolls ? 'h-full overflow-y-auto' : ''}>
            {rows(page, page === 'open' ? 30 : 12)}
          </div>
        )}
      </TabPages>
    </Tabs>
  );
}

const preview: Preview = {
  underline: <Row trailing={history} />,
  'underline, filled, small': <Row size="small" fill tabs={orders} />,
  text: <Row kind="text" />,
  pill: <Row kind="pill" size="small" trailing={history} />,
  'pill, mini': <Row kind="pill" size="mini" />,
  segmented: <Row kind="segmented" size="small" tabs={orders} />,
  'pages that scroll': (
    <div className="-mx-4 flex h-75 flex-col border border-line">
      <Pages scrolls />
    </div>
  ),
  'pages in a screen that scrolls': (
    <div className="-mx-4 h-75 overflow-y-auto border border-line">
      <p className="h-40 p-4">A header that scrolls away</p>
      <Pages scrolls={false} />
    </div>
  ),
};

export default preview;
