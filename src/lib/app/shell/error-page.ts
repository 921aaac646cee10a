/**
 * Returns the page for a failure of the server itself. It loads no other files, since those may fail, too.
 */
export function renderErrorPage(): string {
  return `<!doctype html>
<html lang="en">
<head>
<meta charset="UTF-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>This page didn't load</title>
<style>
body { margin: 0; min-height: 100vh; display: grid; place-items: center; padding: 16px; box-sizing: border-box; background: #f5f5f4; color: #1c1917; font: 16px/1.5 system-ui, sans-serif }
main { box-sizing: border-box; width: 100%; max-width: 28rem; padding: 32px 24px; text-align: center; background: #fff; border: 1px solid #e7e5e4; border-radius: 18px }
h1 { margin: 0 0 8px; font-size: 22px }
p { margin: 0 0 24px; color: #57534e }
div { display: flex; flex-wrap: wrap; justify-content: center; gap: 12px }
a, button { box-sizing: border-box; min-height: 44px; padding: 10px 20px; border-radius: 12px; border: 1px solid #1c1917; font: 600 15px/22px system-ui, sans-serif; text-decoration: none; cursor: pointer }
button { background: #1c1917; color: #fff }
a { background: #fff; color: #1c1917 }
</style>
</head>
<body>
<main>
<h1>This page didn't load</h1>
<p>Something went wrong on our end. You can try refreshing or head back home.</p>
<div><button type="button" onclick="location.reload()">Try again</button><a href="/">Go home</a></div>
</main>
</body>
</html>
`
}
