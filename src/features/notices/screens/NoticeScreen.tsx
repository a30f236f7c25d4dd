import type { Notice } from '@/data/notices';
import { textDirectionOf } from '@/lib/text/textDirectionOf';
import { dispatchDeepLink } from '@/navigation';
import { HtmlText } from '@/ui-kit/HtmlText/HtmlText';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { noticeTimeText } from '@/views/notices';

export const NoticeScreen = ({ notice }: { readonly notice: Notice }) => (
  <PageFrame bar={<NavigationBar />}>
    <article dir={textDirectionOf(notice.title)} className="pt-2 pb-4">
      <h1 className="mb-3 font-semibold text-20">{notice.title}</h1>
      <HtmlText html={notice.content} onLink={dispatchDeepLink} className="text-14 leading-[1.6]" />
      <p className="mt-4 text-12 text-tertiary tabular-nums">
        <bdi dir="ltr">{noticeTimeText(notice)}</bdi>
      </p>
    </article>
  </PageFrame>
);
