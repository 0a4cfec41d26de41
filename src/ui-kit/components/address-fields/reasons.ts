// Why a field's value isn't taken, by the error's name, for `<form-field>`.

const FIELDS = [
  'nickName',
  'firstName',
  'firstLastName',
  'secondLastName',
  'logonId',
  'calle',
  'numExt',
  'numInt',
  'colonia',
];

/** By the name of the field's limit. */
export const tooLong = Object.fromEntries(
  FIELDS.map((field) => [field, { maxlength: `el-campo-solo-acepta-hasta-x-caracteres-${field}` }]),
);

export const wrongLength = (text: string) => ({ minlength: text, maxlength: text });
