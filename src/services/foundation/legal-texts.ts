/** Plain text. */
export const privacyNotice = `AVISO DE PRIVACIDAD

Comercializadora quenforta, S.A. de C.V. (en adelante "quenforta" o "nosotros") es responsable de los datos personales que nos das en esta aplicación, en nuestras tiendas en línea y en nuestras sucursales. Este aviso te explica qué datos usamos, para qué los usamos y cómo puedes decidir sobre ellos.

1. Qué datos recabamos
Datos de identificación y contacto: nombre, apellidos, correo electrónico, teléfono, fecha de nacimiento, sexo y domicilios de envío y facturación, con su RFC cuando pides factura.
Datos de tu cuenta: contraseña (que se guarda cifrada y que nadie de nosotros puede leer), foto de perfil, intereses, favoritos y cupones.
Datos de tus compras: productos, tallas, importes, formas de pago, entregas y devoluciones. Los datos completos de tus tarjetas bancarias los reciben directamente los bancos y las plataformas de pago; nosotros no los guardamos.
Datos de los programas de lealtad y crédito: números de cliente, saldos, puntos y movimientos, cuando los vinculas a tu cuenta.
Datos de tu teléfono: modelo, sistema, versión de la aplicación, identificador para notificaciones y, si lo permites, tu ubicación.

2. Para qué los usamos
Son necesarios para crear tu cuenta, reconocerte al entrar, vender y entregar tus pedidos, cobrar, facturar, atender cambios, devoluciones y aclaraciones, darte los beneficios de los programas en que participas y cumplir la ley.
Con tu consentimiento los usamos también para avisarte de ofertas, lanzamientos y noticias, para mostrarte la tienda más cercana y para mejorar la aplicación. Puedes negarte a estos usos en cualquier momento sin que eso afecte tus compras.

3. Tu ubicación, la cámara y las notificaciones
Solo usamos la ubicación, la cámara y las notificaciones si las permites, y puedes retirar el permiso en la configuración de tu teléfono. La ubicación sirve para encontrar tiendas y para avisarte cuando estás cerca de una. La cámara sirve para leer códigos y para tu foto de perfil.

4. Con quién los compartimos
Con las empresas de paquetería que entregan tus pedidos, con los bancos y plataformas que procesan tus pagos, con la operadora de los programas de crédito y lealtad que usas, con los proveedores que envían nuestros mensajes y con las autoridades cuando la ley lo exige. Ninguno de ellos puede usar tus datos para otra cosa. No vendemos tus datos.

5. Tus derechos
Puedes pedir el acceso a tus datos, su rectificación o cancelación, y oponerte a su uso. También puedes revocar tu consentimiento o limitar el uso de tus datos para publicidad. Escríbenos o llámanos al teléfono de atención que aparece en el menú de la aplicación, con tu nombre, un medio para responderte, una identificación y una descripción de lo que pides. Te respondemos en un plazo máximo de veinte días hábiles.

6. Cuánto tiempo los guardamos
Guardamos tus datos mientras tengas una cuenta y, después, solo el tiempo que piden las leyes fiscales, mercantiles y de protección al consumidor.

7. Cómo los protegemos
Usamos conexiones cifradas, guardamos tus credenciales en el almacén seguro de tu teléfono y limitamos quién puede ver tu información. Si algo llegara a comprometer tus datos, te avisaremos de inmediato.

8. Cambios a este aviso
Si este aviso cambia, publicaremos la nueva versión en la aplicación. Si el cambio afecta la forma en que usamos tus datos, te lo diremos antes.`;

/** Markup. */
export const termsAndConditions = `
<h2>Términos y condiciones</h2>
<p>Estos términos rigen el uso de la aplicación y las compras que hagas en ella, en las tiendas quenforta y kzstreet. Al crear una cuenta o hacer un pedido los aceptas. Léelos con calma; si tienes dudas, llámanos.</p>
<h3>1. Tu cuenta</h3>
<p>Puedes comprar como invitado o con una cuenta. Los datos que registres deben ser verdaderos y estar al día. Tu contraseña es personal: no la compartas, y avísanos si crees que alguien más la conoce. Para tener una cuenta debes ser mayor de edad o contar con el permiso de tu padre, madre o tutor.</p>
<h3>2. Productos y precios</h3>
<p>Los precios están en pesos mexicanos e incluyen IVA. El costo de envío se muestra antes de pagar. Las fotografías son ilustrativas: el color puede variar según tu pantalla. Un producto en tu carrito no está apartado; su precio y su existencia se confirman al finalizar la compra.</p>
<p>Si un precio fuera evidentemente erróneo, te avisaremos y podrás cancelar el pedido con el reembolso completo.</p>
<h3>3. Promociones, cupones y puntos</h3>
<ul>
<li>Cada promoción indica su vigencia, los productos que participan y si se puede combinar con otras.</li>
<li>Los cupones y códigos no se canjean por efectivo y valen una sola vez, salvo que digan otra cosa.</li>
<li>Los puntos se acumulan y se usan conforme a las reglas del programa de lealtad. Al devolver un producto se cancelan los puntos que generó.</li>
</ul>
<h3>4. Formas de pago</h3>
<p>Puedes pagar con las formas de pago que se muestran al finalizar la compra. Los pagos con tarjeta los procesan los bancos y las plataformas de pago. En los pagos en efectivo tienes el plazo que indica tu referencia; después de ese plazo el pedido se cancela. Los meses sin intereses dependen de tu banco y de la compra mínima indicada.</p>
<h3>5. Entrega</h3>
<p>Entregamos en toda la República Mexicana. El plazo estimado corre a partir de que se aprueba el pago. Revisa el paquete al recibirlo; si está abierto o dañado, no lo aceptes y llámanos. Si nadie puede recibirlo, la paquetería hará otro intento y después el pedido regresará a nuestro almacén.</p>
<h3>6. Cambios y devoluciones</h3>
<ul>
<li>Tienes 30 días hábiles a partir de la entrega para cambiar o devolver un producto.</li>
<li>Debe estar sin uso, con sus etiquetas y en su empaque original.</li>
<li>Por higiene no se cambian ropa interior, calcetas ni trajes de baño sin su sello de protección.</li>
<li>El reembolso se hace por el mismo medio con que pagaste. El tiempo en que lo verás depende de tu banco.</li>
</ul>
<h3>7. Garantía</h3>
<p>Los productos con defecto de fabricación tienen la garantía que marca la ley, además de la que ofrezca su fabricante. Para hacerla válida presenta tu comprobante de compra.</p>
<h3>8. Cancelaciones</h3>
<p>Puedes cancelar un pedido mientras no haya salido de nuestro almacén. Nosotros podemos cancelarlo si no hay existencia, si el pago no se aprueba o si hay señales de fraude; en todos los casos recibes el reembolso completo de lo que pagaste.</p>
<h3>9. Uso de la aplicación</h3>
<p>La aplicación es para tu uso personal. Los textos, marcas, logotipos y fotografías pertenecen a sus dueños y no pueden usarse sin su permiso. No está permitido interferir con el servicio ni intentar entrar a cuentas ajenas.</p>
<h3>10. Datos personales</h3>
<p>Usamos tus datos como lo explica el aviso de privacidad, que puedes leer en el menú de la aplicación.</p>
<h3>11. Aclaraciones y ley aplicable</h3>
<p>Si algo no salió bien, llámanos primero: casi todo se resuelve en una llamada. Estos términos se rigen por las leyes de México, y tienes siempre a salvo los derechos que la ley te da como consumidor.</p>
<h3>12. Cambios a estos términos</h3>
<p>Podemos actualizar estos términos. A cada pedido se le aplican los que estaban vigentes el día en que lo hiciste.</p>`.trim();
