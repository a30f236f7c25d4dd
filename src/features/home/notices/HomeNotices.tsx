import { useQuery } from '@tanstack/react-query';
import { newestNoticesQuery } from '@/data/notices';
import { push } from '@/navigation';
import { useAppLocale, useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { NoticeRow } from '@/views/notices';
import { MoreLink } from '../MoreLink';

export function HomeNotices() {
  const t = useText();
  return (
    <section className="mt-6">
      <h2 className="px-4 pb-1 font-semibold text-18">{t('home_notice')}</h2>
      <LoadState
        of={useQuery(newestNoticesQuery(useAppLocale()))}
        loading={<RowListSkeleton rows={5} />}
      >
        {(notices) => (
          <>
            {notices.map((notice, index) => (
              <NoticeRow key={notice.id ?? index} notice={notice} />
            ))}
            <MoreLink onClick={() => push('/noticeListScreen')} />
          </>
        )}
      </LoadState>
    </section>
  );
}
