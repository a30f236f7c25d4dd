import { useState } from 'react';
import { closePage, type ScreenProps, usePage, waitUntilOnTop } from '@/navigation';
import { isNativeShell } from '@/platform/shell';
import { canOpenInApp } from '@/platform/webPage';
import { createOncePerPage, ExternalLinkPage, ThirdPartyPageFrame } from '@/views/webPages';
import { WebPage } from '../bridge/WebPage';
import { WebPageView } from '../page/WebPageView';

type Props = ScreenProps<'/goWebView'>;

/** Shows a web page. The exchange's own pages know the signed-in user. */
export function WebPageScreen(props: Props) {
  const { url, title, endsAt } = props;
  if (endsAt && isNativeShell()) return <VisitToPage {...props} endsAt={endsAt} />;
  if (canOpenInApp(url)) return <InsidePage {...props} />;
  return <ExternalLinkPage title={title ?? ''} url={url} />;
}

function VisitToPage({ url, endsAt }: Props & { readonly endsAt: string }) {
  const { close } = usePage<'/goWebView'>();
  return (
    <ThirdPartyPageFrame
      url={url}
      visit={{ endsAt }}
      onLeave={(address) => close(address ?? undefined)}
    />
  );
}

function InsidePage({ url, title }: Props) {
  const standing = usePage();
  const { key } = standing;
  const [page] = useState(() =>
    createOncePerPage(
      standing,
      () =>
        new WebPage(url, title ?? '', {
          close: () => void closePage(key),
          untilOnTop: () => waitUntilOnTop(key),
        }),
    ),
  );
  return <WebPageView page={page} isOnTop={standing.isOnTop} />;
}
