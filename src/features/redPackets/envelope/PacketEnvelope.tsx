import type { ComponentProps } from 'react';
import './packetEnvelope.css';

/** Envelope that serves as the background for the details of a packet. */
export const PacketEnvelope = ({ className = '', ...props }: ComponentProps<'div'>) => (
  <div {...props} className={`packet-envelope ${className}`} />
);
