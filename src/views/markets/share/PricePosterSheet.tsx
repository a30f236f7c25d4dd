/*
 * Connects the price poster to the sheet in which a design is picked. Two check boxes decide
 * whether the poster shows the user and their invitation, and the second one also decides which
 * link is used. Guests get neither the boxes nor a footer.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { homeIndexQuery } from '@/data/home';
import type { SymbolRef } from '@/data/markets';
import { readInvitationLink } from '@/data/quickEntries';
import { useUser } from '@/session';
import { useAppLocale, useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { PosterSheet, posterBackgrounds } from '@/views/posters';
import { PricePoster } from './PricePoster';

interface PricePosterSheetProps extends SymbolRef {
  readonly onDone: () => void;
}

export function PricePosterSheet({ onDone, ...symbolRef }: PricePosterSheetProps) {
  const t = useText();
  const user = useUser();
  // The link is an empty string until the home data has loaded.
  const { data: defaultLink = '' } = useQuery({
    ...homeIndexQuery(useAppLocale()),
    select: readInvitationLink,
  });
  const [showsUser, setShowsUser] = useState(true);
  const [showsInvitation, setShowsInvitation] = useState(true);
  // The user's own link needs both a ticked box and an `inviteUrl` that isn't empty. In other
  // cases, as for guests, the general link is used.
  const link = (showsInvitation && user?.inviteUrl) || defaultLink;
  const options = user && (
    <>
      <h3 className="font-medium text-14">{t('market_shareDisplayOptions')}</h3>
      <div className="flex gap-5">
        <CheckRow checked={showsUser} onChange={setShowsUser}>
          {t('market_personalInformation')}
        </CheckRow>
        <CheckRow checked={showsInvitation} onChange={setShowsInvitation}>
          {t('market_inviteCode')}
        </CheckRow>
      </div>
    </>
  );
  // The sheet supplies the ref and the chosen design, and the poster must attach that ref to the
  // element to be saved.
  return (
    <PosterSheet
      fileName={`${symbolRef.symbol}.png`}
      designs={Object.keys(posterBackgrounds)}
      options={options}
      link={link}
      onShare={null}
      onDone={onDone}
    >
      {(ref, design) => (
        <PricePoster
          {...symbolRef}
          ref={ref}
          design={design}
          user={showsUser ? user : null}
          invitation={user && showsInvitation ? { code: user.inviteCode ?? '', link } : null}
        />
      )}
    </PosterSheet>
  );
}
