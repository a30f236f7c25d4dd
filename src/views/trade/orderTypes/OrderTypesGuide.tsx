/*
 * Explains the order types on tabbed pages, with the selected tab kept in the guide itself.
 * `PAGES` maps that tab to its component, and the limit and market pages illustrate their text
 * with an `ExecutionRange` chart. The trigger page displays the example handed in by the caller
 * instead.
 */
import { type ReactNode, useState } from 'react';
import { useText } from '@/texts';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { ExecutionRange } from './ExecutionRange';

export type ExplainedOrderType = 'limit' | 'market' | 'trigger';

interface OrderTypesGuideProps {
  /**
   * Only read on the first render; later changes don't switch the tab. `trigger` requires a
   * `triggerExample`, as there is no tab for it otherwise.
   */
  readonly initialType: ExplainedOrderType;
  /** Example of a trigger order. Null where there are no trigger orders, which hides their tab. */
  readonly triggerExample: ReactNode;
}

/**
 * The pages are function declarations, which are hoisted, so they can be used here above their
 * definitions. As `const` arrow functions they would throw when the module loads.
 */
const PAGES = { limit: Limit, market: Market, trigger: Trigger };

export function OrderTypesGuide({ initialType, triggerExample }: OrderTypesGuideProps) {
  const t = useText();
  const [type, setType] = useState(initialType);
  return (
    <Tabs
      tabs={[
        { value: 'limit', label: t('trade_limitOrder') },
        { value: 'market', label: t('trade_marketOrder') },
        ...(triggerExample ? [{ value: 'trigger' as const, label: t('trade_trigger') }] : []),
      ]}
      value={type}
      onChange={setType}
    >
      <TabBar kind="segmented" size="small" />
      <TabPages<typeof type>>
        {(visibleType) => {
          // The capital letter is required: JSX would take a lower-case name for an HTML element.
          // All pages get `triggerExample`, but only `Trigger` reads it.
          const Explanation = PAGES[visibleType];
          return <Explanation triggerExample={triggerExample} />;
        }}
      </TabPages>
    </Tabs>
  );
}

const Page = ({ children }: { readonly children: ReactNode }) => (
  <div className="space-y-4 px-4 py-4 text-14 text-secondary leading-normal">{children}</div>
);

const ExampleTitle = () => (
  <h3 className="flex-1 font-medium text-primary">{useText()('trade_orderTypeExample')}</h3>
);

/**
 * Keyed by the same sides as the chart scenarios. The prices in these texts must match those drawn
 * by `ExecutionRange`.
 */
const EXAMPLE_TEXTS = {
  buy: ['trade_limitOrderDesc2', 'trade_limitOrderDesc3'],
  sell: ['trade_limitOrderDesc4', 'trade_limitOrderDesc5'],
} as const;

function Limit() {
  const t = useText();
  // Selects both the chart and the texts below it, so the two can't show different sides.
  const [side, setSide] = useState<'buy' | 'sell'>('buy');
  return (
    <Page>
      <p>{t('trade_limitOrderDesc')}</p>
      <div className="flex items-center gap-3">
        <ExampleTitle />
        <div className="w-36">
          <TabRow
            tabs={[
              { value: 'buy', label: t('trade_buy') },
              { value: 'sell', label: t('trade_sell') },
            ]}
            value={side}
            onChange={setSide}
            kind="segmented"
            size="mini"
            className=""
          />
        </div>
      </div>
      <ExecutionRange scenario={side} />
      {EXAMPLE_TEXTS[side].map((text) => (
        <p key={text}>{t(text)}</p>
      ))}
    </Page>
  );
}

function Market() {
  const t = useText();
  return (
    <Page>
      <p>{t('trade_marketEntrustDesc')}</p>
      <ExampleTitle />
      <ExecutionRange scenario="market" />
      <p>{t('trade_marketEntrustDesc2')}</p>
    </Page>
  );
}

function Trigger({ triggerExample }: Pick<OrderTypesGuideProps, 'triggerExample'>) {
  const t = useText();
  return (
    <Page>
      <p>{t('trade_triggerOrderDesc')}</p>
      <ExampleTitle />
      <p>{t('trade_triggerOrderDesc2')}</p>
      <p>{t('trade_triggerOrderDesc3')}</p>
      {triggerExample}
    </Page>
  );
}
