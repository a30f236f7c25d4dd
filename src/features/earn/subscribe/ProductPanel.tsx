import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { type EarnProductDetail, earnQueries } from '@/data/earn';
import { formatDate } from '@/lib/dates';
import { dispatchDeepLink } from '@/navigation';
import { useText } from '@/texts';
import { HtmlText } from '@/ui-kit/HtmlText/HtmlText';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';

type Page = 'flow' | 'rules';

/** Tabs with the dates of a subscription and the rules of the product. */
export function ProductPanel({ product }: { readonly product: EarnProductDetail }) {
  const t = useText();
  const [page, setPage] = useState<Page>('flow');
  return (
    <div className="overflow-clip rounded-xl border py-2">
      <Tabs
        tabs={[
          { value: 'flow' as const, label: t('assets_subscribeFlow') },
          { value: 'rules' as const, label: t('assets_productRules') },
        ]}
        value={page}
        onChange={setPage}
      >
        <TabBar size="small" className="px-3" />
        <TabPages<Page>>
          {(displayed) => (
            <div className="px-3 pt-3 pb-1">
              {displayed === 'flow' ? (
                <Timeline product={product} />
              ) : (
                <HtmlText
                  html={product.details}
                  onLink={dispatchDeepLink}
                  className="text-12 text-secondary"
                />
              )}
            </div>
          )}
        </TabPages>
      </Tabs>
    </div>
  );
}

/** Returns the text key and time of each date to show. An unknown time is null. */
function useSteps(product: EarnProductDetail): readonly (readonly [string, number | null])[] {
  const { data: products } = useQuery(earnQueries.products);
  const listed = products?.find(({ id }) => id === product.productId);
  const { status, rule } = product;
  if (status === 'PENDING')
    return [
      ['assets_subscribeStartTime', listed?.startTime ?? null],
      ['assets_subscribeEndTime', listed?.endTime ?? null],
    ];
  if (status !== 'SUBSCRIBING') return [];
  return [
    ['assets_subscribeDate', rule?.subscribeTime ?? null],
    [
      'assets_subscribeExpectedTimeForStartIncomeAccumulation',
      rule?.expectedInterestStartTime ?? null,
    ],
    ['assets_subscribeEarningsPaymentDate', rule?.interestPayoutTime ?? null],
  ];
}

function Timeline({ product }: { readonly product: EarnProductDetail }) {
  const t = useText();
  return (
    <ol className="text-12">
      {useSteps(product).map(([label, time]) => (
        <li
          key={label}
          className="relative flex flex-wrap justify-between gap-x-3 ps-6 pb-4 before:absolute before:start-1 before:top-1 before:size-2 before:rounded-full before:bg-accent after:absolute after:start-1.75 after:top-4 after:-bottom-0.5 after:border-accent/50 after:border-s last:pb-0 last:after:hidden"
        >
          <span className="text-secondary">{t(label)}</span>
          <bdi className="tabular-nums">{formatDate(time, 'yyyy-MM-dd HH:mm')}</bdi>
        </li>
      ))}
    </ol>
  );
}
