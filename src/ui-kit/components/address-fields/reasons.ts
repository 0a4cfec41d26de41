// Error messages for `<form-field>`: the name of the error, and the dictionary key of its message.

const FIELDS = ['nickName', 'firstName', 'firstLastName', 'secondLastName', 'logonId', 'calle', 'numExt', 'numInt'];

/** By the field's name in `globalVars.maxLengthForms`, which isn't always the name of the form control. */
export const tooLong = Object.fromEntries(
  FIELDS.map((field) => [field, { maxlength: `el-campo-solo-acepta-hasta-x-caracteres-${field}` }]),
);

const wrongLength = (text: string) => ({ minlength: text, maxlength: text });
export const wrongPhone = wrongLength('la-longitud-debe-de-ser-de-10-caracteres');
export const wrongZipCode = wrongLength('la-longitud-debe-de-ser-de-5-caracteres');
