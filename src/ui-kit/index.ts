import { IconComponent } from './components/icon/icon.component';
import { IonImgLoaderComponent } from './components/img-loader/img-loader.component';
import { MoneyComponent } from './components/money/money.component';
import { BuiltImageUrlPipe } from './pipes/built-image-url.pipe';
import { MoneyFormatPipe } from './pipes/money-format.pipe';
import { ProductImagePipe } from './pipes/product-image.pipe';
import { SafeHtmlPipe } from './pipes/safe-html.pipe';
import { TranslatePipe } from './pipes/translate.pipe';

// What screens put into their `imports`. The first screens name only what they use, to stay small.

export const PipesModule = [BuiltImageUrlPipe, MoneyFormatPipe, ProductImagePipe, SafeHtmlPipe, TranslatePipe] as const;

export const DirectivesModule = [] as const;

export const SharedComponentsModule = [IconComponent, IonImgLoaderComponent, MoneyComponent] as const;
