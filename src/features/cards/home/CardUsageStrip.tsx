import {
  BedDouble,
  Bike,
  BookOpen,
  Bus,
  Car,
  Clapperboard,
  Coffee,
  Fuel,
  Gamepad2,
  Gift,
  Headphones,
  type LucideIcon,
  Pizza,
  Plane,
  ShoppingBag,
  ShoppingCart,
  Smartphone,
  Ticket,
  TrainFront,
  Tv,
} from 'lucide-react';
import { useRef } from 'react';
import { Icon } from '@/ui-kit/Icon';
import { useEndlessScroll } from './useEndlessScroll';

const USAGE_ICONS: readonly LucideIcon[] = [
  ShoppingBag,
  Plane,
  Coffee,
  Clapperboard,
  TrainFront,
  Gamepad2,
  BedDouble,
  Pizza,
  Smartphone,
  Headphones,
  Fuel,
  Ticket,
  ShoppingCart,
  Tv,
  Car,
  BookOpen,
  Gift,
  Bus,
  Bike,
];

/** Endless, slowly moving strip of icons for what a card can pay for. The user can drag it. */
export function CardUsageStrip() {
  const strip = useRef<HTMLDivElement>(null);
  useEndlessScroll(strip);
  return (
    <div
      ref={strip}
      aria-hidden="true"
      dir="ltr"
      className="flex overflow-x-auto py-3 [scrollbar-width:none]"
    >
      {/* Three copies of the content, so that the strip can start again without a visible jump. */}
      {[0, 1, 2].map((copy) => (
        <div key={copy} className="flex shrink-0">
          {USAGE_ICONS.map((icon, index) => (
            <span
              // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
              key={index}
              className="mx-1.5 grid size-8 place-items-center rounded-full bg-fill text-secondary"
            >
              <Icon icon={icon} size={18} />
            </span>
          ))}
        </div>
      ))}
    </div>
  );
}
