import { useState } from 'react';
import { useText } from '@/texts';
import { useLatest } from '@/ui-kit/hooks/useLatest';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { PositionHead } from '../sheets/PositionHead';
import { PartialTargetsForm } from './PartialTargetsForm';
import { PositionTargetsForm, type PositionTargetsFormProps } from './PositionTargetsForm';
import { TrailingStopForm } from './TrailingStopForm';

const PAGES = {
  position: PositionTargetsForm,
  parts: PartialTargetsForm,
  trailing: TrailingStopForm,
};
type Page = keyof typeof PAGES;

/**
 * Take profit and stop loss of a position: for the whole position, for parts of it, or trailing.
 */
export function TargetSheet(props: PositionTargetsFormProps) {
  const t = useText();
  const [page, setPage] = useState<Page>('position');
  // A response closes the sheet only if the tab page that sent the request is still displayed.
  const latestPage = useLatest(page);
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
          {(visiblePage) => {
            const Form = PAGES[visiblePage];
            return (
              <Form
                {...props}
                onDone={() => latestPage.current === visiblePage && props.onDone()}
              />
            );
          }}
        </TabPages>
      </Tabs>
    </div>
  );
}
