import { ExternalLink } from 'lucide-react';
import type { ReactNode } from 'react';
import { tryParseUrl } from '@/lib/text/tryParseUrl';
import { openExternalLink } from '@/platform/externalLink';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { IllustratedMessage } from '@/ui-kit/EmptyState/EmptyState';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

interface ExternalLinkPageProps {
  readonly title: string;
  readonly url: string;
  /** Tells the user what to do on the website. */
  readonly note?: string;
  readonly onOpen?: () => void;
  /** Button to continue after visiting the website. */
  readonly footer?: ReactNode;
}

/**
 * Page with a button that opens a third-party website, for use in browsers. They open it in a new
 * tab, which they only allow after a tap.
 */
export function ExternalLinkPage({ title, url, note, onOpen, footer }: ExternalLinkPageProps) {
  const t = useText();
  const open = () => {
    void openExternalLink(url);
    onOpen?.();
  };
  return (
    <PageFrame bar={<NavigationBar title={title} />} footer={footer}>
      <IllustratedMessage
        className="py-24"
        picture={<Icon icon={ExternalLink} size={40} className="text-tertiary" />}
        text={
          <>
            <bdi className="wrap-anywhere">{tryParseUrl(url)?.host ?? url}</bdi>
            {note && <span className="mt-2 block text-balance font-normal">{note}</span>}
          </>
        }
        action={
          <Button
            kind="tonal"
            size="small"
            fit="loose"
            label={t('webPages_openOutside')}
            onClick={open}
          />
        }
      />
    </PageFrame>
  );
}
