import { ArrowLeftRight, HandCoins, type LucideIcon, Nfc } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';

const ADVANTAGES: readonly (readonly [LucideIcon, string])[] = [
  [Nfc, 'assets_overviewDefaultIntro1'],
  [HandCoins, 'assets_overviewDefaultIntro2'],
  [ArrowLeftRight, 'assets_overviewDefaultIntro3'],
];

/** Three reasons for getting a card, in a row or in a column. */
export function Advantages({ isColumn = false }: { readonly isColumn?: boolean }) {
  const t = useText();
  return (
    <ul className={isColumn ? 'space-y-8' : 'grid grid-cols-3 gap-3 px-4'}>
      {ADVANTAGES.map(([icon, text]) => (
        <li
          key={text}
          className={`flex flex-col gap-1.5 text-12 ${isColumn ? 'items-start' : 'items-center text-center'}`}
        >
          <span className="grid size-10 place-items-center rounded-xl bg-fill text-accent">
            <Icon icon={icon} size={24} />
          </span>
          {t(text)}
        </li>
      ))}
    </ul>
  );
}
