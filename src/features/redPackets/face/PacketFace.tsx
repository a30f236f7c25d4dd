import type { ComponentProps } from 'react';
import './packetFace.css';

/** The envelope that everything about one packet is written on. */
export const PacketFace = ({ className = '', ...props }: ComponentProps<'div'>) => (
  <div {...props} className={`packet-face ${className}`} />
);
