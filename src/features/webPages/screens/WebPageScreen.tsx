/*
 * Chooses how a web address is shown: in a third-party frame, as a page with a bridge to the app,
 * or as an external link.
 */
import { useState } from 'react';
import { closePage, type ScreenProps, usePage, waitUntilOnTop } from '@/navigation';
import { isNativeShell } from '@/platform/shell';
import { canOpenInApp } from '@/platform/webPage';
import { createOncePerPage, ExternalLinkPage, ThirdPartyPageFrame } from '@/views/webPages';
import { WebPage } from '../bridge/WebPage';
import { BridgedPageFrame } from '../page/BridgedPageFrame';

type Props = ScreenProps<'/goWebView'>;

/** Shows a web page. The exchange's own pages know the signed-in user. */
export function WebPageScreen(props: Props) {
  const { url, title, endsAt } = props;
  // Must come before the check of the address: in the native shell, an address with `endsAt` gets
  // no WebPage and so no bridge. In a browser, `endsAt` has no influence.
  if (endsAt && isNativeShell()) return <ThirdPartyWebPage {...props} endsAt={endsAt} />;
  if (canOpenInApp(url)) return <InAppPage {...props} />;
  return <ExternalLinkPage title={title ?? ''} url={url} />;
}

function ThirdPartyWebPage({ url, endsAt }: Props & { readonly endsAt: string }) {
  const { close } = usePage<'/goWebView'>();
  return (
    <ThirdPartyPageFrame
      url={url}
      visit={{ endsAt }}
      onLeave={(lastUrl) => close(lastUrl ?? undefined)}
    />
  );
}

function InAppPage({ url, title }: Props) {
  const appPage = usePage();
  const { key } = appPage;
  // The initializer runs once per mount, so renders share one WebPage, and a later change of `url`
  // or `title` doesn't reach it.
  const [page] = useState(() =>
    createOncePerPage(
      appPage,
      () =>
        new WebPage(url, title ?? '', {
          close: () => void closePage(key),
          waitUntilOnTop: () => waitUntilOnTop(key),
        }),
    ),
  );
  return <BridgedPageFrame page={page} isOnTop={appPage.isOnTop} />;
}
