import type { ReactNode } from 'react';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import './cardFace.css';
import { CardNetworkLogo } from './CardNetworkLogo';

interface CardFaceProps {
  readonly isPersonal: boolean;
  readonly organization: string;
  /** Content on top of the card, such as its number, its state or a button. */
  readonly children?: ReactNode;
}

/** Front of a payment card. Fills the width of its container. */
export const CardFace = ({ isPersonal, organization, children }: CardFaceProps) => (
  <div data-kind={isPersonal ? 'personal' : 'business'} className="card-face">
    <svg aria-hidden="true" viewBox="0 0 310 195" className="card-lines">
      {[60, 90, 120, 150, 180].map((radius) => (
        <circle key={radius} cx={290} cy={190} r={radius} />
      ))}
    </svg>
    <div className="absolute inset-x-4 top-4 flex items-center justify-between gap-3">
      <span className="flex items-center gap-2 font-extrabold text-16 tracking-wide">
        <BrandMark size={22} />
        TEMBIX
      </span>
      <CardNetworkLogo organization={organization} height={20} />
    </div>
    {children}
  </div>
);
