/*
 * Shows a symbol's price as a poster in a choice of designs, and lets the user save the picture or
 * copy a link. The chosen design and the two checkboxes are local state that each render passes
 * down to the posters. Only the poster of the selected design receives the `poster` ref that comes
 * with `save`. The invitation on the poster and the copy button use the same link, so they can't
 * disagree.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { Download, Link } from 'lucide-react';
import { useState } from 'react';
import type { Listed } from '@/data/markets';
import { optional, record, text } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { IconCaptionButton } from '@/ui-kit/IconCaptionButton/IconCaptionButton';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { showToast } from '@/ui-kit/Toast/showToast';
import { DesignDots, FittedPoster, posterGrounds, usePosterActions } from '@/views/posters';
import { PricePoster } from './PricePoster';

/**
 * The keys of `posterGrounds` are both the tab values and the design names passed to
 * `PricePoster`, so a new ground there adds a tab here.
 */
const designs = Object.keys(posterGrounds).map((value) => ({ value, label: value }));

interface PriceShareProps extends Listed {
  readonly onDone: () => void;
}

export function PriceShare({ onDone, ...shared }: PriceShareProps) {
  const t = useText();
  const user = useUser();
  // Stays empty until the query has data, which the steps below treat as having no link.
  const { data: commonLink = '' } = useQuery(inviteLinkQuery);
  const { poster, save } = usePosterActions({ fileName: `${shared.symbol}.png`, onDone });
  const [design, setDesign] = useState(designs[0]?.value ?? '');
  const [showsUser, setShowsUser] = useState(true);
  const [showsInvitation, setShowsInvitation] = useState(true);
  // The user's own link wins while the invitation is shown. With the box unticked, nobody signed
  // in or an empty `inviteUrl`, the common link takes over.
  const link = (showsInvitation && user?.inviteUrl) || commonLink;

  const copyLink = async () => {
    // Without a link, the warning is shown and `onDone` isn't called, so the user can try again.
    if (!link) return showToast(t('common_loadError'), 'warning');
    await copyAndConfirm(link);
    onDone();
  };

  return (
    <Tabs tabs={designs} value={design} onChange={setDesign}>
      <TabPages>
        {(name) => (
          <FittedPoster>
            <PricePoster
              {...shared}
              ref={name === design ? poster : null}
              design={name}
              user={showsUser ? user : null}
              invitation={user && showsInvitation ? { code: user.inviteCode ?? '', link } : null}
            />
          </FittedPoster>
        )}
      </TabPages>
      <DesignDots designs={designs} value={design} />
      {user && (
        <div className="px-4">
          <h3 className="font-medium text-14">{t('market_shareDisplayOptions')}</h3>
          <div className="flex gap-5">
            <CheckRow checked={showsUser} onChange={setShowsUser}>
              {t('market_personalInformation')}
            </CheckRow>
            <CheckRow checked={showsInvitation} onChange={setShowsInvitation}>
              {t('market_inviteCode')}
            </CheckRow>
          </div>
        </div>
      )}
      <div className="grid grid-cols-2 px-4 pt-1">
        <IconCaptionButton icon={Link} caption={t('market_copyLink')} onClick={copyLink} />
        <IconCaptionButton icon={Download} caption={t('market_saveImage')} onClick={save} />
      </div>
    </Tabs>
  );
}

const readLinks = record({ inviteUrl: optional(text, '') });

/** The link that invites to Tembix in nobody's name. */
const inviteLinkQuery = queryOptions({
  queryKey: ['inviteLink'],
  async queryFn() {
    const body = { type: '1', timeType: '1', coVersion: '1' };
    // A failed request has to throw here, as the query would otherwise keep the failure as its
    // data.
    const result = await post('/spot/api/app/common/index_v6', { body, read: readLinks });
    return dataOrThrow(result).inviteUrl;
  },
  staleTime: Number.POSITIVE_INFINITY,
});
