/*
 * Opens a sheet that lists the colour groups of one market, and lets signed-in users rename them.
 * A rename runs from the pencil through a text editor and a check of the input to the mutation,
 * whose failure is shown as a toast.
 */
import { Pencil, Star } from 'lucide-react';
import type { MarketType } from '@/data/markets';
import { type ColourGroup, useColourGroups, useRenameColourGroup } from '@/data/markets/favourites';
import { failureMessageOf } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { l10nTranslate, useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { editText } from '@/ui-kit/TextEditSheet/editText';
import { showToast } from '@/ui-kit/Toast/showToast';
import { GroupStar } from '@/views/markets';

/** Shows the colours of favourites with their names. Signed-in users can rename them. */
export const openColourGroups = (market: MarketType) =>
  openSheet({
    title: l10nTranslate('market_colorGroups'),
    padding: 'none',
    // The list is a component so that it can use hooks inside the sheet and follow changes to the
    // groups.
    content: () => <ColourGroupList market={market} />,
  });

const MAX_NAME_LENGTH = 20;

function ColourGroupList({ market }: { readonly market: MarketType }) {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  const { mutate: save } = useRenameColourGroup(market);
  // `customName` is taken as `text` here, because the new name takes that variable below.
  const rename = async ({ colorType, customName: text }: ColourGroup) => {
    const title = t('market_optionalColorEditNameTitle');
    const typed = await editText({ title, text, maxLength: MAX_NAME_LENGTH });
    const customName = typed?.trim();
    // Stops if the editor returned nothing, if only spaces were typed, or if the name is unchanged
    // after trimming: ' Long ' typed over 'Long' saves nothing.
    if (!customName || customName === text) return;
    save(
      { colorType, customName },
      { onError: (error) => showToast(failureMessageOf(error), 'warning') },
    );
  };
  // The first row stands for all favourites. It is not a colour group, so it has no pencil. The
  // rows below come from a hook called in the markup, which must run in each render.
  return (
    <ul>
      <li className="flex h-13 items-center gap-3 px-4">
        <Icon icon={Star} size={18} className="text-secondary" />
        {t('market_all')}
      </li>
      {useColourGroups(market).map((group) => (
        <li key={group.colorType} className="flex h-13 items-center gap-3 px-4">
          <GroupStar market={market} group={group.colorType} size={18} />
          <span className="min-w-0 flex-1 truncate">{group.customName}</span>
          {isSignedIn && (
            <IconButton
              icon={Pencil}
              label={`${t('market_optionalColorEditNameTitle')}: ${group.customName}`}
              onClick={() => rename(group)}
              className="text-secondary"
            />
          )}
        </li>
      ))}
    </ul>
  );
}
