import { Download, Link, Share2 } from 'lucide-react';
import { useState } from 'react';
import { l10nTranslate, useText } from '@/texts';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { IconCaptionButton } from '@/ui-kit/IconCaptionButton/IconCaptionButton';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { DesignDots, FittedPoster, posterGrounds, usePosterActions } from '@/views/posters';
import type { Overview } from '../queries';
import { InvitePoster } from './InvitePoster';

export const shareInvitation = (overview: Overview) =>
  openSheet<void>({
    title: l10nTranslate('mine_shareTo'),
    content: (close) => <InvitationShare overview={overview} onDone={() => close(undefined)} />,
  });

interface InvitationShareProps {
  readonly overview: Overview;
  readonly onDone: () => void;
}

function InvitationShare({ overview, onDone }: InvitationShareProps) {
  const t = useText();
  const { posterOneImg, posterTwoImg } = overview.config;
  const designs = [posterOneImg, posterTwoImg, ...Object.keys(posterGrounds)]
    .filter(Boolean)
    .map((value) => ({ value, label: value }));
  const [design, setDesign] = useState(designs[0]?.value ?? '');
  const { poster, save, share } = usePosterActions({ fileName: 'tembix-invitation.png', onDone });
  const copyLink = async () => {
    if (await copyAndConfirm(overview.inviteUrl)) onDone();
  };
  return (
    <Tabs tabs={designs} value={design} onChange={setDesign}>
      <TabPages>
        {(name) => (
          <FittedPoster>
            <InvitePoster ref={name === design ? poster : null} design={name} overview={overview} />
          </FittedPoster>
        )}
      </TabPages>
      <DesignDots designs={designs} value={design} />
      <div className="grid grid-cols-3">
        <IconCaptionButton icon={Download} caption={t('mine_saveImage')} onClick={save} />
        <IconCaptionButton icon={Share2} caption={t('mine_shareImage')} onClick={share} />
        <IconCaptionButton
          icon={Link}
          caption={t('mine_copyLink')}
          onClick={() => void copyLink()}
        />
      </div>
    </Tabs>
  );
}
