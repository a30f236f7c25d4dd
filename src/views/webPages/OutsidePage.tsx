import { ExternalLink } from 'lucide-react';
import type { ReactNode } from 'react';
import { urlOf } from '@/lib/text/urlOf';
import { openExternalLink } from '@/platform/externalLink';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { StateView } from '@/ui-kit/EmptyState/EmptyState';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

interface OutsidePageProps {
  readonly title: string;
  readonly url: string;
  /** What to do there. */
  readonly note?: string;
  readonly onOpen?: () => void;
  /** For the way on, once the page has been seen. */
  readonly footer?: ReactNode;
}

/** A browser shows a page of somebody else's in a tab of its own, which only a tap may open. */
export function OutsidePage({ title, url, note, onOpen, footer }: OutsidePageProps) {
  const t = useText();
  const open = () => {
    void openExternalLink(url);
    onOpen?.();
  };
  return (
    <PageFrame bar={<NavigationBar title={title} />} footer={footer}>
      <StateView
        className="py-24"
        picture={<Icon icon={ExternalLink} size={40} className="text-tertiary" />}
        text={
          <>
            <bdi className="wrap-anywhere">{urlOf(url)?.host ?? url}</bdi>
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
