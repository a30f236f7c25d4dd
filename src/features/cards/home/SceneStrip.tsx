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
import { useDrift } from './useDrift';

const SCENES: readonly LucideIcon[] = [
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

/** What a card pays for, in a ring that drifts by and follows the finger. */
export function SceneStrip() {
  const strip = useRef<HTMLDivElement>(null);
  useDrift(strip);
  return (
    <div
      ref={strip}
      aria-hidden="true"
      dir="ltr"
      className="flex overflow-x-auto py-3 [scrollbar-width:none]"
    >
      {/* The same again and again: nobody sees where it begins anew. */}
      {[0, 1, 2].map((round) => (
        <div key={round} className="flex shrink-0">
          {SCENES.map((icon, place) => (
            <span
              // biome-ignore lint/suspicious/noArrayIndexKey: a scene is its place
              key={place}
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
