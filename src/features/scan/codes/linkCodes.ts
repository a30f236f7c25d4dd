const RED_PACKET = 'assets/red-packet?code=';

/** The pass phrase in the link of a red packet; null when it is none. */
export function redPacketCode(text: string): string | null {
  const start = text.toLowerCase().indexOf(RED_PACKET);
  if (start === -1) return null;
  const [code = ''] = text.slice(start + RED_PACKET.length).split(/[&#]/);
  try {
    return decodeURIComponent(code.trim()) || null;
  } catch {
    return null;
  }
}

/** What a receiving code names the payee by; empty when it names nobody. */
export const receivingKey = (text: string): string => text.split('key=')[1]?.split('&')[0] ?? '';
