import { noticePagesQuery } from '@/data/notices';
import { usePagedList } from '@/data/paging';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { NOTICE_ROW_HEIGHT, NoticeRow } from '@/views/notices';

/** All announcements, newest first. */
export function NoticeListScreen() {
  const t = useText();
  return (
    <PageFrame bar={<NavigationBar title={t('home_notice')} />} padding="none" scroll={false}>
      <PagedRefreshList
        {...usePagedList(noticePagesQuery)}
        rowHeight={NOTICE_ROW_HEIGHT}
        renderItem={(notice) => <NoticeRow notice={notice} />}
      />
    </PageFrame>
  );
}
