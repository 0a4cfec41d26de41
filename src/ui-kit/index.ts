/*
 * Gathers the kit's components, directives and pipes, so that a screen can import a class by name
 * or spread its needs over three ready lists. Each class passes through here in three steps: it is
 * imported, its source file is exported again, and it is entered in the list for its kind. A new
 * class needs all three to be usable in both ways. `export *` passes on everything a source file
 * exports, so `isAvailable` comes out along with `CartValuePipe`. For the same reason two source
 * files must not export the same name, or the names clash here.
 */
import { AttrRibbonComponent } from './components/attr-ribbon/attr-ribbon.component';
import { AttrRibbonExtraComponent } from './components/attr-ribbon-extra/attr-ribbon-extra.component';
import { BannerInformacionComponent } from './components/banner-informacion/banner-informacion.component';
import { CountBadgeComponent } from './components/count-badge/count-badge.component';
import { CustomPagerLineComponent } from './components/custom-pager-line/custom-pager-line.component';
import { ListResultsSearchComponent } from './components/list-results-search/list-results-search.component';
import { SliderMultipleComponent } from './components/slider-multiple/slider-multiple.component';
import { IconComponent } from './components/icon/icon.component';
import { IonImgLoaderComponent } from './components/img-loader/img-loader.component';
import { InputTarjetaComponent } from './components/input-tarjeta/input-tarjeta.component';
import { MoneyComponent } from './components/money/money.component';
import { MovimientosClubkzRewardsComponent } from './components/movimientos-clubkz-rewards/movimientos-clubkz-rewards.component';
import { PriceBlockComponent } from './components/price-block/price-block.component';
import { ToggleOptionsComponent } from './components/toggle-options/toggle-options.component';
import { BlockCopyPasteDirective } from './directives/block-copy-paste.directive';
import { BtnClickActiveDirective } from './directives/btn-click-active.directive';
import { ButtonDatepickerDirective } from './directives/button-datepicker.directive';
import { ButtonSelectorDirective } from './directives/button-selector.directive';
import { CheckTypePriceDirective } from './directives/check-type-price.directive';
import { ClickOutsideDirective } from './directives/click-outside.directive';
import { ClickStopPropagationDirective } from './directives/click-stop-propagation.directive';
import { CustomVanillaInputDirective } from './directives/custom-vanilla-input.directive';
import { HideHtmlDirective } from './directives/hide-html.directive';
import { MouseDragDirective } from './directives/mouse-drag.directive';
import { LabelFocusDirective } from './directives/label-focus.directive';
import { ScrollTopContentDirective, SlideBienvenidaDirective } from './directives/marks';
import { OpenLinkListenerDirective } from './directives/open-link-listener.directive';
import { ToggleLoaderDirective } from './directives/toggle-loader.directive';
import { TogglePricesDirective } from './directives/toggle-prices.directive';
import { TrimValueDirective } from './directives/trim-value.directive';
import { TwoDigitDecimalNumberDirective } from './directives/two-digit-decimal-number.directive';
import { AmountInWordsPipe } from './pipes/amount-in-words.pipe';
import { BuiltImageUrlPipe } from './pipes/built-image-url.pipe';
import { CardMaskPipe } from './pipes/card-mask.pipe';
import { CartValuePipe } from './pipes/cart-value.pipe';
import { DateFormatPipe } from './pipes/date-format.pipe';
import { FacetLabelPipe } from './pipes/facet-label.pipe';
import { MoneyFormatPipe } from './pipes/money-format.pipe';
import { OfferRibbonPipe } from './pipes/offer-ribbon.pipe';
import { PersonFormatPipe } from './pipes/person-format.pipe';
import { PlaceholderPipe } from './pipes/placeholder.pipe';
import { PriceUsagePipe } from './pipes/price-usage.pipe';
import { ProductImagePipe } from './pipes/product-image.pipe';
import { RibbonPricePipe, RibbonPricesPipe } from './pipes/ribbon-price.pipe';
import { SafeHtmlPipe } from './pipes/safe-html.pipe';
import { TextCasePipe } from './pipes/text-case.pipe';
import { TranslatePipe } from './pipes/translate.pipe';

// The compiler follows the lists below through these
export * from './components/attr-ribbon/attr-ribbon.component';
export * from './components/attr-ribbon-extra/attr-ribbon-extra.component';
export * from './components/banner-informacion/banner-informacion.component';
export * from './components/count-badge/count-badge.component';
export * from './components/custom-pager-line/custom-pager-line.component';
export * from './components/list-results-search/list-results-search.component';
export * from './components/slider-multiple/slider-multiple.component';
export * from './components/icon/icon.component';
export * from './components/img-loader/img-loader.component';
export * from './components/input-tarjeta/input-tarjeta.component';
export * from './components/money/money.component';
export * from './components/movimientos-clubkz-rewards/movimientos-clubkz-rewards.component';
export * from './components/price-block/price-block.component';
export * from './components/toggle-options/toggle-options.component';
export * from './directives/block-copy-paste.directive';
export * from './directives/btn-click-active.directive';
export * from './directives/button-datepicker.directive';
export * from './directives/button-selector.directive';
export * from './directives/check-type-price.directive';
export * from './directives/click-outside.directive';
export * from './directives/click-stop-propagation.directive';
export * from './directives/custom-vanilla-input.directive';
export * from './directives/hide-html.directive';
export * from './directives/label-focus.directive';
export * from './directives/marks';
export * from './directives/mouse-drag.directive';
export * from './directives/open-link-listener.directive';
export * from './directives/toggle-loader.directive';
export * from './directives/toggle-prices.directive';
export * from './directives/trim-value.directive';
export * from './directives/two-digit-decimal-number.directive';
export * from './pipes/amount-in-words.pipe';
export * from './pipes/built-image-url.pipe';
export * from './pipes/card-mask.pipe';
export * from './pipes/cart-value.pipe';
export * from './pipes/date-format.pipe';
export * from './pipes/facet-label.pipe';
export * from './pipes/money-format.pipe';
export * from './pipes/offer-ribbon.pipe';
export * from './pipes/person-format.pipe';
export * from './pipes/placeholder.pipe';
export * from './pipes/price-usage.pipe';
export * from './pipes/product-image.pipe';
export * from './pipes/ribbon-price.pipe';
export * from './pipes/safe-html.pipe';
export * from './pipes/text-case.pipe';
export * from './pipes/translate.pipe';

// What screens put into their `imports`. The first screens name only what they use, to stay small.

export const PipesModule = [
  AmountInWordsPipe,
  BuiltImageUrlPipe,
  CardMaskPipe,
  CartValuePipe,
  DateFormatPipe,
  FacetLabelPipe,
  MoneyFormatPipe,
  OfferRibbonPipe,
  PersonFormatPipe,
  PlaceholderPipe,
  PriceUsagePipe,
  ProductImagePipe,
  RibbonPricePipe,
  RibbonPricesPipe,
  SafeHtmlPipe,
  TextCasePipe,
  TranslatePipe,
] as const;

/**
 * A directive acts on a screen's template only when that screen imports it, and then on every
 * element that its selector matches. Taking this whole list can therefore change elements that
 * name no directive: `TrimValueDirective` matches any `ion-input` with a `formControlName`, and
 * `ToggleLoaderDirective` anything with a `finished` attribute or binding. Check the selector
 * before adding an entry, because the screens that use the list get it at once. `SlidesDirective`
 * and `SwipeRowsDirective` are not in the list, so a template that uses them needs them imported
 * separately.
 */
export const DirectivesModule = [
  BlockCopyPasteDirective,
  BtnClickActiveDirective,
  ButtonDatepickerDirective,
  ButtonSelectorDirective,
  CheckTypePriceDirective,
  ClickOutsideDirective,
  ClickStopPropagationDirective,
  CustomVanillaInputDirective,
  HideHtmlDirective,
  LabelFocusDirective,
  MouseDragDirective,
  OpenLinkListenerDirective,
  ScrollTopContentDirective,
  SlideBienvenidaDirective,
  ToggleLoaderDirective,
  TogglePricesDirective,
  TrimValueDirective,
  TwoDigitDecimalNumberDirective,
] as const;

/**
 * Importing a component doesn't hand its own directives and pipes to the screen, so a template
 * that also uses those needs the other two lists or the single classes. It doesn't work the other
 * way round either: a component here must import what its own template uses. The order of the
 * entries has no effect. The arrays are built as soon as this module runs, so every class must
 * exist by then; a kit component that imported from this file would close an import cycle and
 * could break that.
 */
export const SharedComponentsModule = [
  AttrRibbonComponent,
  AttrRibbonExtraComponent,
  BannerInformacionComponent,
  CountBadgeComponent,
  CustomPagerLineComponent,
  IconComponent,
  InputTarjetaComponent,
  IonImgLoaderComponent,
  ListResultsSearchComponent,
  MoneyComponent,
  MovimientosClubkzRewardsComponent,
  PriceBlockComponent,
  SliderMultipleComponent,
  ToggleOptionsComponent,
] as const;
