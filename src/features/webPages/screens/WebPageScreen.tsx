import { ExternalLink } from 'lucide-react';
import { useState } from 'react';
import { type PageArguments, usePage } from '@/navigation';
import { openExternalLink } from '@/platform/externalLink';
import { opensInApp } from '@/platform/webPage';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { StateView } from '@/ui-kit/EmptyState/EmptyState';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { webPageOf } from '../bridge/openPages';
import { WebPageView } from '../page/WebPageView';

type Props = PageArguments<'/goWebView'>;

/** A page of the web. Own ones know the user. */
export const WebPageScreen = (props: Props) =>
  opensInApp(props.url) ? <InsidePage {...props} /> : <OutsidePage {...props} />;

function InsidePage({ url, title }: Props) {
  const standing = usePage();
  const [page] = useState(() => webPageOf(standing, url, title ?? ''));
  return <WebPageView page={page} isOnTop={standing.isOnTop} />;
}

/** A browser shows it in a tab of its own, which only a tap may open. */
function OutsidePage({ url, title }: Props) {
  const t = useText();
  return (
    <PageFrame bar={<NavigationBar title={title ?? ''} />}>
      <StateView
        className="py-24"
        picture={<Icon icon={ExternalLink} size={40} className="text-tertiary" />}
        text={<bdi className="wrap-anywhere">{URL.canParse(url) ? new URL(url).host : url}</bdi>}
        action={
          <Button
            kind="tonal"
            size="small"
            fit="loose"
            label={t('webPages_openOutside')}
            onClick={() => void openExternalLink(url)}
          />
        }
      />
    </PageFrame>
  );
}
