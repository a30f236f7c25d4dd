import { useState } from 'react';
import { useText } from '@/texts';
import { useLatest } from '@/ui-kit/hooks/useLatest';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { PositionHead } from '../sheets/PositionHead';
import { PartTargets } from './PartTargets';
import { PositionTargets, type PositionTargetsProps } from './PositionTargets';
import { TrailingStopForm } from './TrailingStopForm';

const PAGES = { position: PositionTargets, parts: PartTargets, trailing: TrailingStopForm };
type Page = keyof typeof PAGES;

/** Take profit and stop loss of a position: for all of it, for parts, or following the price. */
export function TargetSheet(props: PositionTargetsProps) {
  const t = useText();
  const [page, setPage] = useState<Page>('position');
  // An answer closes the sheet only while the page that asked for it is shown.
  const latest = useLatest(page);
  return (
    <div className="flex min-h-0 flex-1 flex-col">
      <div className="px-4">
        <PositionHead {...props} />
      </div>
      <Tabs<Page>
        tabs={[
          { value: 'position', label: t('trade_tpslOfPosition') },
          { value: 'parts', label: t('trade_tpSlBatch') },
          { value: 'trailing', label: t('trade_tpSlTrailing') },
        ]}
        value={page}
        onChange={setPage}
      >
        <div className="mt-2 border-b">
          <TabBar size="small" />
        </div>
        <TabPages<Page>>
          {(shown) => {
            const Form = PAGES[shown];
            return <Form {...props} onDone={() => latest.current === shown && props.onDone()} />;
          }}
        </TabPages>
      </Tabs>
    </div>
  );
}
