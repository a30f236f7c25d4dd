import { Snowflake, Sun } from 'lucide-react';
import type { UserCard } from '@/data/cards';
import { l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { cardName } from '../cardName';
import type { FreezingChange } from './freezingTexts';

/**
 * Red means "stop" and green means "go" here, even if the user has chosen red for rising prices.
 */
const SHEET_CONTENTS = {
  freeze: {
    title: 'cards_freezeTitle',
    button: 'cards_freezeCard',
    icon: Snowflake,
    tips: ['assets_freezeCardAlertContent1', 'assets_freezeCardAlertContent2'],
    colour: 'bg-(--price-red)!',
  },
  unfreeze: {
    title: 'cards_unfreezeTitle',
    button: 'cards_unfreezeCard',
    icon: Sun,
    tips: ['assets_unfreezeCardAlertContent1', 'assets_unfreezeCardAlertContent2'],
    colour: 'bg-(--price-green)!',
  },
} as const;

/** Explains the change, and asks the user to confirm it for this card. */
export async function confirmFreezing(change: FreezingChange, card: UserCard): Promise<boolean> {
  const { title, button, icon, tips, colour } = SHEET_CONTENTS[change];
  const isSure = await openSheet<boolean>({
    title: l10nTranslate(title),
    content: () => (
      <div className="space-y-4 py-2 text-14">
        <Icon icon={icon} size={64} className="mx-auto text-accent" />
        <p className="text-center font-bold text-16">
          <bdi>{cardName(card)}</bdi>
        </p>
        {tips.map((tip) => (
          <p key={tip}>{l10nTranslate(tip)}</p>
        ))}
      </div>
    ),
    footer: (close) => (
      <div className="flex gap-3">
        <Button
          kind="outlined"
          label={l10nTranslate('common_cancel')}
          onClick={() => close(false)}
          className="flex-1 basis-0"
        />
        <Button
          label={l10nTranslate(button)}
          onClick={() => close(true)}
          className={`in-data-[vision=cvd]:text-black! flex-1 basis-0 text-white! ${colour}`}
        />
      </div>
    ),
  });
  return isSure === true;
}
