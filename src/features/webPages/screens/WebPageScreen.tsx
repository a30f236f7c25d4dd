import { useState } from 'react';
import { closePage, type PageArguments, untilOnTop, usePage } from '@/navigation';
import { isNativeShell } from '@/platform/shell';
import { opensInApp } from '@/platform/webPage';
import { keepWithPage, OutsidePage, VisitFrame } from '@/views/webPages';
import { WebPage } from '../bridge/WebPage';
import { WebPageView } from '../page/WebPageView';

type Props = PageArguments<'/goWebView'>;

/** A page of the web. Own ones know the user. */
export function WebPageScreen(props: Props) {
  const { url, title, endsAt } = props;
  if (endsAt && isNativeShell()) return <VisitToPage {...props} endsAt={endsAt} />;
  if (opensInApp(url)) return <InsidePage {...props} />;
  return <OutsidePage title={title ?? ''} url={url} />;
}

function VisitToPage({ url, endsAt }: Props & { readonly endsAt: string }) {
  const { close } = usePage<'/goWebView'>();
  return (
    <VisitFrame url={url} visit={{ endsAt }} onLeave={(address) => close(address ?? undefined)} />
  );
}

function InsidePage({ url, title }: Props) {
  const standing = usePage();
  const { key } = standing;
  const [page] = useState(() =>
    keepWithPage(
      standing,
      () =>
        new WebPage(url, title ?? '', {
          close: () => void closePage(key),
          untilOnTop: () => untilOnTop(key),
        }),
    ),
  );
  return <WebPageView page={page} isOnTop={standing.isOnTop} />;
}
