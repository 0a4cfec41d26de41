import { decoded } from './values';

/** Fields with these names are never logged, whether they are written in upper or lower case. */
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
 * Hides everything in a text after the first secret name. The text may be incomplete JSON, a form, a header or XML, so
 * it isn't certain where the secret ends. "value" counts as a secret name too, because the name that belongs to it may
 * come later in the text.
 */
const fromSecretOn = new RegExp(`(?<![\\w-])((?:${SECRETS.join('|')}|value)\\\\*["']?\\s*[:=>]).+`, 'is');
const credential = /\b(?:Basic|Bearer)[\s+]+[\w+/=.~-]+/gi;
/** Numbers as long as a card number, also when written in groups. */
const longNumber = /\d(?:[ -]?\d){12,}/g;
const SHORTEST_CARD_NUMBER = 1e12;

/**
 * Returns a copy that is safe to log, without passwords, tokens, card data and the like. These are also found in nested
 * records, in lists of `{ name, value }` pairs, in JSON texts and in URLs.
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
  const secretPair = fields.some(([key, inner]) => /^name$/i.test(key) && isSecret(inner));
  // Most codes are error codes or promotion codes, which may be logged. Next to a password, it is the one-time code of
  // a sign-up.
  const signUp = fields.some(([key]) => /^password$/i.test(key));
  return Object.fromEntries(
    fields
      .filter(([key]) => !isSecret(key) && !(secretPair && /^value$/i.test(key)) && !(signUp && /^code$/i.test(key)))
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
      // Not JSON, or incomplete.
    }
  }
  const hidden = text.replace(credential, HIDDEN).replace(fromSecretOn, `$1${HIDDEN}`).replace(longNumber, HIDDEN);
  const plain = hidden.replace(/(?:%[\da-f]{2})+/gi, decoded);
  if (plain === hidden) return hidden;
  const masked = maskText(plain);
  return masked === plain ? hidden : masked;
}
