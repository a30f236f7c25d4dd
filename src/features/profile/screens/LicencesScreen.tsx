import { queryOptions, useQuery } from '@tanstack/react-query';
import { readLicenceNotices } from '@/platform/licences';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { showTip } from '@/ui-kit/TipSheet/showTip';

const licencesQuery = queryOptions({
  queryKey: ['mine', 'licences'],
  queryFn: readLicenceNotices,
  staleTime: Number.POSITIVE_INFINITY,
});

export function LicencesScreen() {
  const t = useText();
  const licences = useQuery(licencesQuery);
  return (
    <PageFrame bar={<NavigationBar title={t('mine_personalLicences')} />}>
      <LoadState of={licences} loading={<RowListSkeleton />}>
        {(list) =>
          list.map(({ name, identifier, text }) => (
            <ListRow
              key={name}
              className="px-0"
              title={<bdi>{name}</bdi>}
              value={identifier}
              onClick={text ? () => showTip({ title: name, message: text }) : undefined}
            />
          ))
        }
      </LoadState>
    </PageFrame>
  );
}
