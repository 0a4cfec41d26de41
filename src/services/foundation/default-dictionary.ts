/** Texts for a phone that has no dictionary yet, and for keys that the dictionary lacks. */
export const DefaultDictionary: Readonly<Record<string, string>> = {
  'ha-ocurrido-algo-inesperado': 'Ha ocurrido algo inesperado',
  aceptar: 'Aceptar',
  cancelar: 'Cancelar',
  'show-logs-error': '1',
  'excludes-categoria-id-11851': '',
};
