/** Escapes a text for use in HTML, including quoted attributes. */
export const escapeForHtml = (text: string) =>
  text.replace(/[&<>"']/g, (char) => `&#${char.charCodeAt(0)};`);
