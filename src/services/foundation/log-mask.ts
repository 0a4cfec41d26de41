import { decoded } from './values';

/** What these names hold never reaches a log, in whatever case they are written. */
const SECRETS = [
  // Sign-in
  ...[
    'password',
    'pass',
    'contrasena',
    'contraseña',
    'logonPassword',
    'logonPasswordNew',
    'logonPasswordVerify',
    'otp',
  ],
  ...['Authorization', 'authorization_basic', 'WCToken', 'WCTrustedToken', 'token', 'access_token', 'accessToken'],
  ...['identityToken', 'secret_key', 'apiKey', 'sessionid', 'JSESSIONID', 'Cookie', 'Set-Cookie'],
  // Cards
  ...['cardNumber', 'card_num', 'txt_num', 'NoTarjeta', 'numeroTarjeta', 'account', 'fax2', 'codigoSeguridadClubkz'],
  ...['cardSecurityCode', 'securityCode', 'cvv', 'cardExpiryMonth', 'cardExpiryYear', 'cardExpirationMonth'],
  ...['cardExpirationYear', 'expiryMonth', 'expiryYear', 'fechaExpiracion', 'cardNameHolder', 'cardholderName'],
  ...['nameOnCard', 'TarjetaHabiente', 'titular', 'expiry'],
  // The person
  ...['facebookId', 'foto_perfil'],
];
const secretNames = new Set(SECRETS.map((name) => name.toLowerCase()));

const HIDDEN = '***';
/**
 * From the first such name on, the rest of a text is hidden: what stands behind it may be JSON that was cut off, a
 * form, a header or markup, and each ends a value in its own way. "value" counts too, since its name may follow it.
 */
const fromSecretOn = new RegExp(`(?<![\\w-])((?:${SECRETS.join('|')}|value)\\\\*["']?\\s*[:=>]).+`, 'is');
const credential = /\b(?:Basic|Bearer)[\s+]+[\w+/=.~-]+/gi;
/** The length of card numbers, also in groups. */
const longNumber = /\d(?:[ -]?\d){12,}/g;
const SHORTEST_CARD_NUMBER = 1e12;

/**
 * A copy that may be logged: without passwords, tokens, card data and the like, at any depth,
 * in lists of `{ name, value }` pairs, in JSON held as text and in addresses.
 */
export function maskForLog(value: unknown): unknown {
  if (value === undefined) return undefined;
  try {
    return mask(JSON.parse(JSON.stringify(value, errorsAsRecords)));
  } catch {
    return '[no se puede registrar]';
  }
}

function errorsAsRecords(_key: string, value: unknown): unknown {
  return value instanceof Error ? { ...value, name: value.name, message: value.message } : value;
}

function mask(value: unknown): unknown {
  if (typeof value === 'string') return maskText(value);
  if (typeof value === 'number') return Math.abs(value) < SHORTEST_CARD_NUMBER ? value : HIDDEN;
  if (Array.isArray(value)) return value.map(mask);
  if (value === null || typeof value !== 'object') return value;
  const fields = Object.entries(value);
  const ofSecret = fields.some(([key, inner]) => /^name$/i.test(key) && isSecret(inner));
  // Most codes tell what went wrong or which offer was meant. Beside a password it is the one-time code of a sign-up.
  const ofSignUp = fields.some(([key]) => /^password$/i.test(key));
  return Object.fromEntries(
    fields
      .filter(([key]) => !isSecret(key) && !(ofSecret && /^value$/i.test(key)) && !(ofSignUp && /^code$/i.test(key)))
      .map(([key, inner]) => [key.replace(longNumber, HIDDEN), mask(inner)]),
  );
}

function isSecret(name: unknown): boolean {
  return secretNames.has(String(name).toLowerCase());
}

function maskText(text: string): unknown {
  if (/^\s*[{["]/.test(text)) {
    try {
      return mask(JSON.parse(text));
    } catch {
      // Not JSON after all, or cut off.
    }
  }
  const hidden = text.replace(credential, HIDDEN).replace(fromSecretOn, `$1${HIDDEN}`).replace(longNumber, HIDDEN);
  const plain = hidden.replace(/(?:%[\da-f]{2})+/gi, decoded);
  if (plain === hidden) return hidden;
  const masked = maskText(plain);
  return masked === plain ? hidden : masked;
}
